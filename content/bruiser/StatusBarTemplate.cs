namespace KZ.Content;

/// <summary>
/// The developers' status bar over a bruiser's head. Each of its three rows has a back and a fill, which the status colours.
/// </summary>
static class StatusBarTemplate
{
    /// <summary>The size of a canvas unit in metres.</summary>
    const float Scale = 0.01f;

    static readonly string[] Rows = ["healthBar", "staminaBar", "unconsciousBar"];

    public static Template Template => new("StatusBar", Build);

    static GameObject Build()
    {
        var bar = RectArea.Create("StatusBar");
        (bar.SizeDelta, bar.LocalScale) = (new Vector2(100, 30), new Vector3(Scale));
        bar.GameObject.Add<Canvas>(static canvas => canvas.Mode = CanvasMode.World);
        for (var row = 0; row < Rows.Length; row++)
        {
            var back = RectArea.Create($"{Rows[row]}Back", bar).Stretch(top: row * 10, bottom: 22 - row * 10);
            back.GameObject.Add<Image>();
            RectArea.Create($"{Rows[row]}Fill", back).Stretch().GameObject.Add<Image>(static fill => fill.Fill = ImageFill.Sideways);
        }
        return bar.GameObject;
    }
}
