/*
 * Draws a phone with its touch controls, and lines from them to the stickers of the moves. Only
 * the phone's body is built and photographed; the screen, the lines and the controls are painted
 * flat on the sheet. The lines come before the controls, which cover their starts, and the
 * stickers come last. Places are pixels of the same 1500 by 840 sheet that Draw uses.
 */
using KZ.Content.Interface;
using KZ.MobileControls;
using KZ.UI;

namespace KZ.Art;

// The same moves for two thumbs: a phone with the controls on its screen.
static partial class ControlsPicture
{
    static Colour Screen => new(0.5f, 0.78f, 0.84f);
    static Colour Floor => new(0.87f, 0.75f, 0.55f);

    public static Sheet DrawTouch()
    {
        Vector2 size = new(Width, Height), phone = new(750, 421);
        var sheet = new Sheet(Width, Height).Fill(HouseStyle.Well, at => FlatShapes.Rounded(at - size / 2, size / 2 - new Vector2(9), 56))
            .Outlined(7, Studio.Cream);
        Lay(sheet, () => Slab(Outline.Rounded(Outline.Rectangle(960, 330), 56, 10), phone, Casing, 16));
        // The screen is 904 by 280 and leaves a rim of the casing round it. The larger of two
        // distances keeps only what lies in both shapes, so the floor fills the screen from its
        // lower edge at 281 up to 370.
        sheet.Fill(Screen, at => FlatShapes.Rounded(at - phone, new(452, 140), 30))
            .Fill(Floor, at => Math.Max(FlatShapes.Rounded(at - phone, new(452, 140), 30), at.Y - 370));

        Way(Walking, new(392, 396), new(150, 396), new(150, 250));
        // One bar at a height of 600 joins both shoulder buttons, and the two short stubs after it
        // lead up to the stickers at 560 and 830.
        Way(Punching, new(395, 524), new(395, 600), new(1105, 600), new(1105, 524));
        Way(Punching, new(560, 600), new(560, 612));
        Way(Punching, new(830, 600), new(830, 612));
        Way(Lifting, new(1000, 496), new(1330, 496), new(1330, 600));
        Way(Kicking, new(905, 415), new(760, 415), new(760, 250));
        Way(Jumping, new(1000, 320), new(1000, 250));
        Way(Butting, new(1095, 415), new(1330, 415), new(1330, 250));

        // Later pieces cover earlier ones: the ball goes on its base, and the panel has to come
        // before the four buttons on it.
        Piece(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.BaseJoystick), new(480, 396), 180);
        Piece(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.BolaJoystick), new(480, 396), 84);
        Piece(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.PanelAcciones), new(1000, 415), 96);
        Piece(KZEstilosTactiles.Obtener(1, GamepadButton.LeftShoulder), new(395, 524), 108);
        Piece(KZEstilosTactiles.Obtener(1, GamepadButton.RightShoulder), new(1105, 524), 108);
        Piece(KZEstilosTactiles.Obtener(1, GamepadButton.North), new(1000, 496), 84);
        Piece(KZEstilosTactiles.Obtener(1, GamepadButton.West), new(916, 415), 84);
        Piece(KZEstilosTactiles.Obtener(1, GamepadButton.East), new(1084, 415), 84);
        Piece(KZEstilosTactiles.Obtener(1, GamepadButton.South), new(1000, 334), 84);

        Show(sheet, Upper, ("golpe", 560), ("agarrar", 830), ("levantar", 1330));
        Show(sheet, Lower, ("correr", 150), ("patada", 760), (Pictograms.Jump, 1000), ("cabezazo", 1330));
        return sheet;

        void Way(Colour colour, params Vector2[] points) => sheet.Fill(colour, at => Distance(at, points) - Line);

        // The whole texture is scaled by its width, so its proportions stay. A missing sprite ends
        // the drawing with an exception.
        void Piece(Sprite? sprite, Vector2 at, float width)
        {
            var texture = sprite!.Texture;
            sheet.Draw(new Sheet(texture.Width, texture.Height).Paint(texture.GetPixel), at, width / texture.Width);
        }
    }
}
