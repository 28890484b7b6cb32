using Korvex.Engine.Animation;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Store;

namespace Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

/// <summary>
/// The test store's payment dialog. Like a platform's own dialog it covers the game and is not one of its UI states.
/// </summary>
public sealed class TestStorePrompt : Component
{
    private const string Template = "TestStorePrompt";

    [Authored] private PlainLabel _product = null!;
    [Authored] private PlainLabel _price = null!;

    private readonly TaskCompletionSource<bool> _answer = new();

    /// <summary>True when the player chooses to buy.</summary>
    public static async Task<bool> Ask(StoreProductDto product)
    {
        var template = await Assets.LoadAssetAsync<SceneObject>(Template) ?? throw new InvalidOperationException($"'{Template}' cannot be loaded");
        var prompt = Templates.Instantiate(template).GetComponent<TestStorePrompt>()!;
        prompt._product.Text = product.Title ?? "";
        prompt._price.Text = $"{product.CurrencyCode} {product.Price}";
        return await prompt._answer.Task;
    }

    /// <summary>Called by the two buttons.</summary>
    public void Answer(bool buy)
    {
        Destroy(Owner);
        _answer.TrySetResult(buy);
    }

    protected override void OnStarted() => GetComponent<Animator>()?.SetBool("Visible", true);

    /// <summary>A change of scene cancels the purchase; otherwise the shop would wait forever.</summary>
    protected override void OnDestroyed() => _answer.TrySetResult(false);
}
