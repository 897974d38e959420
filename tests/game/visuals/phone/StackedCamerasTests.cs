/*
 * Checks that a picture stays the same when KZCompatPowerVR.Crear changes how cameras are stacked.
 * Over builds each stacked camera with its own layer, box and half-transparent canvas, and
 * FadeStep adds an image step to the main camera. The test draws once before Crear as a reference
 * and lets Same compare a later drawing with it, then resizes the window.
 */
using KZ.Movil;
using Tests.engine.graphics;

namespace Tests.game.visuals.phone;

/// <summary>Chips on which cameras cannot draw over each other.</summary>
public sealed class StackedCamerasTests : PictureTest
{
    sealed class FadeStep : Component, IImageStep
    {
        readonly Material fade = Material.Make("Hidden/Fade")!;

        public void Draw(CameraPicture picture)
        {
            fade.SetFloat("_fadeAmount", 0.4f);
            picture.Draw(fade);
        }
    }

    [Fact]
    public void Cameras_that_leave_their_stack_give_the_same_picture()
    {
        Restart("-mobile");
        StandInDevice.Facts = new DeviceFacts { Chip = "PowerVR Rogue" };
        var main = Look(new Colour(0.3f, 0.5f, 0.8f));
        main.GameObject.Add<FadeStep>();
        // Mask 1 is bit 0, so this camera leaves layers 1 and 2 to the others, whose masks are 1
        // << 1 = 2 and 1 << 2 = 4.
        main.Mask = 1;
        var interfaceEye = Over("UICamera", layer: 1, new Vector3(-0.4f, 0, 2));
        var extra = Over("UIAdditional", layer: 2, new Vector3(0.4f, 0, 2));
        var before = Draw();

        KZCompatPowerVR.Crear();
        // This drawing is thrown away; the comparison takes the second one after Crear.
        Draw();
        Same(before, Draw());
        // Just one camera may be converted: UIAdditional has to stay stacked.
        Assert.Equal((1, true), (KZCompatPowerVR.Convertidas, extra.Stacked));

        Window.Set(400, 200, false);
        Draw();
        Assert.Equal((400, 200), (interfaceEye.Target!.Width, interfaceEye.Target.Height));
        Assert.DoesNotContain(Complaints, static line => line.Contains("PowerVR"));

        Camera Over(string name, int layer, Vector3 at)
        {
            var camera = new GameObject(name).Add<Camera>();
            camera.Stacked = true;
            camera.Depth = layer;
            camera.Mask = 1 << layer;
            var solid = Material.Make("Toybox/Unlit")!;
            solid.SetColour("_BaseColor", new Colour(0.9f, 0.3f, 0.2f));
            Box(at, new Vector3(0.5f), solid).GameObject.Layer = layer;
            var canvas = RectArea.Create("Canvas");
            canvas.GameObject.Layer = layer;
            canvas.GameObject.Add<Canvas>(canvas =>
            {
                canvas.Mode = CanvasMode.Camera;
                canvas.Camera = camera;
                canvas.PlaneDistance = 1;
            });
            var veil = RectArea.Create("Veil", canvas).Stretch(0, 0, 0, 40);
            veil.GameObject.Layer = layer;
            // At alpha 0.4 what lies below shines through, so blending twice or in another order
            // would change the pixels.
            veil.GameObject.Add<Image>().Colour = new Colour(1, 1, 0, 0.4f);
            return camera;
        }

        static void Same(Picture a, Picture b)
        {
            for (var y = 0; y < a.Height; y++)
                for (var x = 0; x < a.Width; x++)
                    Assert.True(Vector4.Distance(a[x, y], b[x, y]) < 0.02f, $"{x},{y}: {a[x, y]} is {b[x, y]}");
        }
    }
}
