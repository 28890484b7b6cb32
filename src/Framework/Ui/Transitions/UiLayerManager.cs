/*
 * Spreads the open states and the stateless elements over sorting layers, sorting orders and plane
 * distances whenever UpdateLayers is called. It first reads everything into a snapshot that runs
 * from the bottom state up to the stateless elements, then walks it from the top down and writes
 * the new values to the canvases and particle renderers. Orders inside an element are only
 * shifted, so a repeated call starts from the values written last and arrives at the same
 * arrangement. Callers must change the stacks first and call UpdateLayers afterwards, since
 * nothing here listens for changes.
 */
using System.Globalization;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>
/// Assigns the draw order of all canvases and particle renderers of the open states: each state gets its own sorting layer
/// above the previous one, with stateless elements on top. Surplus states share the lowest layer.
/// </summary>
public sealed class UiLayerManager
{
    private readonly UiStateStack _stateStack;
    private readonly UiStatelessElementsStack _statelessElementsStack;
    private readonly UiElementRegistry _elementRegistry;
    private readonly string[] _layerNames;
    private readonly float _planeDistanceIncrement;
    private readonly int _planeDistanceBetweenStates;

    public UiLayerManager(
        UiStateStack stateStack,
        UiStatelessElementsStack statelessElementsStack,
        UiElementRegistry elementRegistry,
        string layerNamePrefix,
        int layerCount,
        float planeDistanceIncrement,
        int planeDistanceBetweenStates)
    {
        _stateStack = stateStack;
        _statelessElementsStack = statelessElementsStack;
        _elementRegistry = elementRegistry;
        _planeDistanceIncrement = planeDistanceIncrement;
        _planeDistanceBetweenStates = planeDistanceBetweenStates;
        // The numbers are padded to the width of the highest index: 12 layers give D2 and the
        // suffixes 00 to 11, while 10 layers give D1 and 0 to 9.
        var digits = "D" + (layerCount - 1).ToString(CultureInfo.InvariantCulture).Length;
        _layerNames = new string[layerCount];
        for (var i = 0; i < layerCount; i++) _layerNames[i] = layerNamePrefix + i.ToString(digits, CultureInfo.InvariantCulture);
    }

    public void UpdateLayers()
    {
        var layers = new StateLayerData[_stateStack.Count + 1];
        for (var i = 0; i < _stateStack.Count; i++) layers[i] = ReadState(_stateStack.Item(i)!);
        layers[^1] = ReadStatelessElements();

        // The stateless elements count as one more entry. With 3 names and 4 states there are 5
        // entries and an excess of 2, so states 0 to 2 share layer 0, state 3 gets layer 1 and the
        // stateless elements get layer 2.
        var excess = Math.Max(0, layers.Length - _layerNames.Length);
        var near = QuendelContainer.Get<IUiDirector>().Camera.Near;
        var plane = 1;
        for (var i = layers.Length - 1; i >= 0; i--)
        {
            var start = 0;
            // Only entries that share the lowest layer need an offset, namely the depth of those
            // beneath them; an entry with a layer of its own starts at 0.
            for (var below = 0; i <= excess && below < i; below++) start += layers[below].Depth;
            Apply(layers[i], _layerNames[GetLayerIndexForState(i, excess)], start, plane, near);
            plane += _planeDistanceBetweenStates + layers[i].Elements.Length;
        }
    }

    public static int GetLayerIndexForState(int stateIndex, int stateExcessAboveLayerCount) =>
        Math.Max(0, stateIndex - stateExcessAboveLayerCount);

    /// <summary>
    /// Shifts an order so that the element's lowest one lands directly above the elements before
    /// it. With a start of 10, a previous depth of 3 and a range of 5 to 8, order 6 becomes 10 + 3
    /// + 6 - 5 = 14.
    /// </summary>
    public static int GetSortingOrder(
        int currentSortingOrder,
        int sortingDepthInLayerAtStateStart,
        int sortingDepthOfPreviousElements,
        DepthRange elementSortingDepthRange) =>
        sortingDepthInLayerAtStateStart + sortingDepthOfPreviousElements + currentSortingOrder - elementSortingDepthRange.Min;

    private void Apply(StateLayerData state, string layer, int start, int plane, float near)
    {
        var previous = 0;
        for (var i = 0; i < state.Elements.Length; i++)
        {
            var element = state.Elements[i];
            foreach (var particles in element.ParticleRenderers)
            {
                particles.SortingLayer = layer;
                particles.SortingOrder = GetSortingOrder(particles.SortingOrder, start, previous, element.DepthRange);
            }

            foreach (var canvas in element.Canvases)
            {
                canvas.SortingLayer = layer;
                canvas.SortingOrder = GetSortingOrder(canvas.SortingOrder, start, previous, element.DepthRange);
                // The last element is the topmost and gets the smallest distance: with a plane of
                // 1 and two elements, element 1 is 2 increments beyond the near plane and element
                // 0 is 3.
                canvas.PlaneDistance = (plane + state.Elements.Length - i) * _planeDistanceIncrement + near;
            }

            previous += element.DepthRange.Depth;
        }
    }

    private StateLayerData ReadState(IUiState state)
    {
        var elements = new List<ElementLayerData>();
        foreach (var element in state.ElementReference.Elements)
        {
            // A shared element is laid out once, with the highest state that uses it; otherwise a
            // lower state, which is applied later, would overwrite its layer.
            if (_elementRegistry.IsStateHighestUserOfElement(state, element)) elements.Add(ReadElement(element));
        }

        return new StateLayerData([.. elements]);
    }

    private StateLayerData ReadStatelessElements()
    {
        var elements = new ElementLayerData[_statelessElementsStack.Count];
        for (var i = 0; i < elements.Length; i++) elements[i] = ReadElement(_statelessElementsStack.Item(i)!);
        return new StateLayerData(elements);
    }

    /// <summary>
    /// Inactive children count too, so parts that are switched on later already have their order.
    /// Min and Max throw on an empty sequence, so an element needs at least one canvas or particle
    /// renderer.
    /// </summary>
    private static ElementLayerData ReadElement(UiElement element)
    {
        var canvases = element.GetComponentsInChildren<Canvas>(includeInactive: true);
        var particles = element.GetComponentsInChildren<ParticleRenderer>(includeInactive: true);
        var orders = canvases.Select(static c => c.SortingOrder).Concat(particles.Select(static p => p.SortingOrder)).ToArray();
        return new ElementLayerData(canvases, particles, new DepthRange(orders.Min(), orders.Max()));
    }

    /// <summary>The lowest and the highest sorting order inside an element.</summary>
    public readonly record struct DepthRange(int Min, int Max)
    {
        /// <summary>
        /// Both ends count, so a range of 5 to 8 is 4 deep and a single order is 1 deep.
        /// </summary>
        public int Depth => Max - Min + 1;
    }

    private sealed record ElementLayerData(List<Canvas> Canvases, List<ParticleRenderer> ParticleRenderers, DepthRange DepthRange);

    private sealed record StateLayerData(ElementLayerData[] Elements)
    {
        public int Depth { get; } = Elements.Sum(static element => element.DepthRange.Depth);
    }
}
