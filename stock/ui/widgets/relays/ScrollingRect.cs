namespace KZ.UI.Widgets;

/// <summary>A marker without behaviour; <see cref="ScrollView"/> does the scrolling.</summary>
public sealed class ScrollingRect : Component;
