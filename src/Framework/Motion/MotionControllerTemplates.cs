using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>A preset for a <see cref="PathMotionController"/>.</summary>
public sealed class PathMotionControllerTemplate : Template;

/// <summary>A preset for a <see cref="PointMotionController"/>.</summary>
public sealed class PointMotionControllerTemplate : Template;

/// <summary>A preset for a <see cref="RotationController"/>.</summary>
public sealed class RotationControllerTemplate : Template;

/// <summary>A preset for a <see cref="ScaleController"/>.</summary>
public sealed class ScaleControllerTemplate : Template;
