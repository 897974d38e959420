/*
 * Build puts an inactive key on a canvas of its own and hands it to AutoSaveLogo; while the key is
 * active, OnFrame turns it.
 */
using KZ.Platform.Utils;
using KZ.UI;

namespace KZ.Content;

/// <summary>The wind-up key that turns in a corner while the game saves.</summary>
sealed class SaveIcon : Component
{
    const float DegreesASecond = 420;

    public static void Build(GameObject node)
    {
        var canvas = MenuKit.Canvas("Canvas", SortingOrders.SaveIcon, node.Transform);
        // The pivot in the middle lets the key turn on the spot. Its margin to both edges is 84 -
        // 104 / 2 = 32.
        var key = RectArea.Create("Key", canvas).Pin(Vector2.One, new Vector2(0.5f), new Vector2(-84), new Vector2(104)).GameObject;
        var picture = Artwork.Read(Artwork.SaveIcon);
        key.Add<Image>(image =>
        {
            image.Texture = picture;
            image.TakesHits = false;
            image.Enabled = picture != null;
        });
        key.Add<SaveIcon>();
        key.SetActive(false);
        node.Add<AutoSaveLogo>()._SaveLocalObject = key;
    }

    /// <summary>
    /// At 60 frames a second this is 7 degrees a frame.
    /// </summary>
    protected override void OnFrame() => Transform.LocalRotation *= Maths.AxisAngle(Vector3.UnitZ, -DegreesASecond * Clock.RealDelta);
}
