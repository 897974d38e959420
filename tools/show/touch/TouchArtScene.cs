/*
 * Draws the same sheet of touch sprites twice, side by side, so that they can be compared on two
 * grounds. Build calls Rows once for each half of the canvas with its ground and tint. Rows places
 * each sprite by hand through its local function Show, which captures the half and the tint.
 */
using KZ.MobileControls;

namespace KZ.Show;

/// <summary>The faces and pictograms of the touch controls, large, on light and dark ground and in two tints.</summary>
public sealed class TouchArtScene : ShowScene
{
    public override string Name => "touch-art";
    public override string Shows => "the artwork of the touch controls, with tints and pictograms";

    public override void Build()
    {
        var canvas = RectArea.Create("Canvas");
        canvas.GameObject.Add<Canvas>();
        canvas.GameObject.Add<CanvasScaler>();
        Rows(canvas, 0, new Colour(0.9f, 0.94f, 0.97f), KZEstilosTactiles.ColorXbox);
        Rows(canvas, 0.5f, new Colour(0.1f, 0.11f, 0.15f), new Colour(0.23f, 0.51f, 0.96f));
    }

    static void Rows(RectArea canvas, float from, Colour ground, Colour tint)
    {
        var half = RectArea.Create("Half", canvas);
        // A start of 0.5 spans the anchors 0.5 to 1; with no size added to them, the half fills
        // just that part of the canvas.
        half.AnchorMin = new(from, 0);
        half.AnchorMax = new(from + 0.5f, 1);
        half.SizeDelta = default;
        half.GameObject.Add<Image>().Colour = ground;
        GamepadButton[] faces = [GamepadButton.South, GamepadButton.West, GamepadButton.East, GamepadButton.North];
        for (var i = 0; i < faces.Length; i++) Show(KZEstilosTactiles.Obtener(1, faces[i]), i * 220, 0, 200, 200);
        Show(KZEstilosTactiles.Obtener(1, GamepadButton.LeftShoulder), 0, 220, 240, 100);
        Show(KZEstilosTactiles.Obtener(1, GamepadButton.RightShoulder), 260, 220, 240, 100);
        Show(KZEstilosTactiles.Obtener(1, GamepadButton.Start), 520, 220, 120, 80);
        Show(KZEstilosTactiles.Obtener(1, GamepadButton.Select), 650, 220, 120, 80);
        Show(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.Invocador), 780, 220, 120, 80);
        Show(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.BaseJoystick), 0, 340, 400, 400);
        // The ball shares the middle of the base, 200 across and 540 down (110 + 90 and 450 + 90),
        // and comes after it so as to lie on top.
        Show(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.BolaJoystick), 110, 450, 180, 180);
        Show(KZEstilosTactiles.Pieza(1, KZEstilosTactiles.PanelAcciones), 440, 360, 330, 330);
        // Holds the tint of the half whatever its name says, so the right sheet passes a blue
        // here.
        var yellow = tint;
        var black = Colour.Black;
        Show(KZIconosTactiles.BotonXbox(KZIconosTactiles.Salto, KZIconosTactiles.Tumbado, yellow, black, 0.047f), 0, 770, 190, 190, plain: true);
        Show(KZIconosTactiles.BotonXbox(KZIconosTactiles.Puno, KZIconosTactiles.Agarrar, yellow, black, 0.047f), 210, 770, 190, 190, plain: true);
        Show(KZIconosTactiles.BotonXbox(KZIconosTactiles.PatadaPie, KZIconosTactiles.CabezazoImpacto, yellow, black, 0.047f), 420, 770, 190, 190, plain: true);
        Sprite[] icons = [KZIconosTactiles.Patada, KZIconosTactiles.Cabezazo, KZIconosTactiles.Mover, KZIconosTactiles.Correr];
        // Two to a row: icon 3 lands at 640 + 120 across and 770 + 110 down.
        for (var i = 0; i < icons.Length; i++) Show(icons[i], 640 + i % 2 * 120, 770 + i / 2 * 110, 100, 100, plain: true, new Colour(0.5f, 0.5f, 0.5f));

        void Show(Sprite? sprite, float x, float y, float width, float height, bool plain = false, Colour? colour = null)
        {
            // Callers count y downwards from the top left corner, with a margin of 30: x 220, y 0
            // becomes the offset 250, -30.
            var area = RectArea.Create("Picture", half).Pin(Vector2.UnitY, Vector2.UnitY, new(30 + x, -30 - y), new(width, height));
            var image = area.GameObject.Add<Image>();
            image.Sprite = sprite;
            image.KeepAspect = true;
            // Plain sprites do without the tint material, so the half's tint reaches them only
            // where a caller baked it into the sprite.
            image.Material = plain ? null : KZEstilosTactiles.Tinte(tint);
            if (colour is { } given) image.Colour = given;
        }
    }
}
