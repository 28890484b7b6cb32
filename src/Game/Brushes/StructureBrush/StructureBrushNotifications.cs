namespace Korvex.Vantor.Core.Brushing.StructureBrush.Notification;

/// <summary>A stroke of the structure brush began. Like all notifications here, it is published on the Core bus.</summary>
public readonly record struct BeginStructureBrushPaintNotification : INotification;

/// <summary>The brush moved, whether or not it placed a structure.</summary>
public readonly record struct UpdateStructureBrushPaintNotification : INotification;

/// <summary>The stroke ended.</summary>
public readonly record struct EndStructureBrushPaintNotification : INotification;
