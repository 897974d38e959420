using KZ.Core.Loading;

namespace KZ.Content;

/// <summary>
/// Enlarges and moves the zone of the tips, which are laid out small and from the left, so that they stand in the middle above the bar.
/// </summary>
sealed class TipsZone : Component
{
    /// <summary>The margins of the zone: below, where the bar is, and on the other sides.</summary>
    const float Below = 100, Margin = 40;

    /// <summary>The greatest height of a tip.</summary>
    const float Height = 470;

    protected override void OnLateFrame()
    {
        if (Transform.Find(KZPantallaCargaClasica.NombreCapa) is not { } panel) return;
        var zone = Area!;
        var screen = ((RectArea)Transform.Parent!).Size;
        zone.SizeDelta = screen - new Vector2(2 * Margin, Below + Margin);
        if (panel.Find(KZPantallaCargaClasica.ControlsName) != null)
        {
            (zone.LocalScale, zone.AnchoredPosition) = (Vector3.One, new Vector2(0, (Below - Margin) / 2));
            return;
        }

        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < panel.ChildCount; i++)
        {
            var piece = (RectArea)panel.GetChild(i);
            least = Vector2.Min(least, piece.AnchoredPosition - piece.SizeDelta / 2);
            most = Vector2.Max(most, piece.AnchoredPosition + piece.SizeDelta / 2);
        }
        var scale = Math.Min(zone.SizeDelta.X / (most.X - least.X), Math.Min(Height, screen.Y * 0.45f) / (most.Y - least.Y));
        zone.LocalScale = new Vector3(scale, scale, 1);
        zone.AnchoredPosition = new Vector2(-(least.X + most.X) / 2 * scale, Below - screen.Y / 2 - least.Y * scale);
    }
}
