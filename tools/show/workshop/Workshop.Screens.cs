/*
 * Builds four screens at the back of the workshop, each showing what a different camera component
 * films. Screen makes the frame, the sign, the pane and a camera that draws into a texture on that
 * pane, and hands back the camera's object. Screens then adds the component that moves that
 * camera.
 */
using KZ.Content;
using KZ.View;
using KZ.View.Utils;

namespace KZ.Show;

// The framing cameras, each drawn into a screen at the back.
public sealed partial class Workshop
{
    /// <summary>The screens' cameras do not see this layer, or they would film themselves.</summary>
    const int ScreenLayer = 22;

    static readonly Vector3 ScreenSize = new(8, 4.5f, 0);

    static void Screens(Stage stage)
    {
        var offset = new Vector3(0, 5, -7);
        Screen(stage, 0, "Stage camera").Add<StageCamera>().offset = offset;
        Screen(stage, 1, "Own bruiser").Add<StageCameraLumbervaneCopy>(static own => (own.offset, own.orbit) = (new(0, 2, -4), true))
            .Transform.Position = new(0, 2, -14);

        var flying = Screen(stage, 2, "Physics camera");
        flying.Transform.Forward = -offset;
        // The camera and its child each get a body without gravity, and both are in place before
        // PhysicsStageCamera is added.
        foreach (var part in (GameObject[])[flying, new GameObject("Focal Point", flying.Transform)])
            part.Add<Body>(static body => (body.UsesGravity, body.Drag) = (false, 12));
        flying.Add<PhysicsStageCamera>().offset = offset;

        Screen(stage, 3, "Chaser").Add<DampenedChaserCamera>(static chaser =>
        {
            // Empty until a pilot's arrival at the director station, whose handler looks this
            // component up and puts the hips here.
            chaser._target = [];
            chaser._offsetPosition = new(0, 1, -5);
            chaser._moveSpeed = 4;
            chaser._rotationSpeed = 0;
        });
    }

    /// <summary>Gives the object of the camera that draws into it.</summary>
    static GameObject Screen(Stage stage, int column, string sign)
    {
        // Only X is kept from the station grid: columns 0 to 3 give -18.8, -9.4, 0 and 9.4.
        var at = Place(column) with { Y = 4.2f, Z = 11 };
        var frame = ScreenSize / 2 + new Vector3(0.3f);
        stage.Block("Frame", (at.X - frame.X, at.X + frame.X), (0, at.Y + frame.Y + 0.6f), (at.Z + 0.05f, at.Z + 0.4f), Stuff.Wood.Dyed(Dyes.Walnut));
        Station.Sign(sign, at + Vector3.UnitY * (frame.Y + 0.1f));

        var camera = new GameObject(sign).Add<Camera>();
        // 384 by 216 has the same 16:9 shape as ScreenSize, so the picture is not stretched;
        // change them together.
        camera.Target = new CameraTexture(384, 216);
        camera.Mask = ~(1 << ScreenLayer);
        camera.Effects = false;
        camera.FieldOfView = 50;
        var glass = new GameObject("Screen") { Layer = ScreenLayer }.Add<MeshRenderer>();
        // A square from -1 to 1, so scaling by half of ScreenSize gives the full 8 by 4.5.
        glass.Mesh = new Mesh
        {
            Positions = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
            Coordinates = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            SubMeshes = [[0, 1, 2, 0, 2, 3]],
            Bounds = new Bounds(default, new Vector3(1, 1, 0)),
        };
        (glass.Transform.Position, glass.Transform.LocalScale) = (at, (ScreenSize / 2) with { Z = 1 });
        glass.SharedMaterial = Material.Make("Toybox/Unlit")!;
        glass.SharedMaterial.SetTexture("_BaseMap", camera.Target);
        return camera.GameObject;
    }
}
