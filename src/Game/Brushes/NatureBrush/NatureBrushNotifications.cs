using Korvex.Vantor.Core.Brushing.NatureBrush.Data;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Notifications;

/// <summary>A stroke of the nature brush began. Like all notifications here, it is published on the Core bus.</summary>
public readonly record struct BeginNatureBrushPaintNotification : INotification;

/// <summary>The brush moved. The reader lists the props that this placed, if any.</summary>
public readonly record struct UpdateNatureBrushPaintNotification : INotification;

/// <summary>The stroke ended.</summary>
public readonly record struct EndNatureBrushPaintNotification : INotification;

/// <summary>A stored prop was imported. Painted props publish no individual notifications.</summary>
public readonly record struct PlaceNaturePropNotification(NaturePropData NaturePropData) : INotification;

/// <summary>A prop was removed from the model.</summary>
public readonly record struct DestroyNaturePropNotification(NaturePropId NaturePropId) : INotification;

/// <summary>The road being drawn would replace this prop.</summary>
public readonly record struct MarkNaturePropInvalidNotification(NaturePropId NaturePropId) : INotification;

/// <summary>The prop is no longer in the way of the road being drawn.</summary>
public readonly record struct UnmarkNaturePropInvalidNotification(NaturePropId NaturePropId) : INotification;
