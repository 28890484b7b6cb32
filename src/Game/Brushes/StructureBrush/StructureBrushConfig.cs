using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.Structures.Snapping.Config;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Config;

/// <summary>A brush whose props are structures.</summary>
public interface IStructureBrushConfig : IBrushConfigBase;

/// <summary>A brush that lays structures, such as fence pieces, along the finger's path.</summary>
public sealed class StructureBrushConfig : BrushConfigBase, IStructureBrushConfig;

/// <summary>The snapping values of the structure brush, tuned separately from those for dragging.</summary>
public sealed class StructureBrushSnapGlobalConfig : StructureSnappingGlobalConfig;
