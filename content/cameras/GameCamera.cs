using KZ.Canal;
using KZ.Core;
using KZ.Core.Bootstrappers;
using KZ.Core.Loading;
using KZ.Gamemodes;
using KZ.View.Effects;

namespace KZ.Content;

/// <summary>Builds the main camera, and the view of each stage.</summary>
public static class GameCamera
{
    /// <summary>
    /// The number of target groups: one for all living bruisers, one for a crew of each of the nineteen colours, and some spare ones for a
    /// rumble.
    /// </summary>
    const int Groups = 24;

    internal static void TargetGroups(GameObject pool)
    {
        for (var i = 0; i < Groups; i++)
        {
            var group = new GameObject("TargetGroup", pool.Transform);
            group.Add<TargetGroup>();
            group.Add<CMTrackingInfo>();
        }
        pool.Add<CMTargetGroupPool>();
    }

    /// <summary>A component that is added here must also stand on the list of <see cref="CameraBootstrapper"/>.</summary>
    internal static void MainCamera(GameObject camera)
    {
        const int AllButLoading = ~(1 << LoadScreenSystem.Layer);
        camera.Tag = "MainCamera";
        camera.Add<CameraBootstrapper>();
        camera.Add<Camera>().Mask = AllButLoading;
        camera.Add<AudioListener>();
        camera.Add<Fade>().Color = KZAvisoLegal.Fondo;
        camera.Add<CameraBrain>();
        camera.Add<CMTargetGroupHandler>();
        camera.Add<GlobalCamera>(static global => global.MenuCullMask = global.NonMenuCullMask = global.VRCullMask = AllButLoading);
    }

    /// <summary>
    /// Adds a stage's view: its camera angles, as offsets from the centre, and the virtual camera that frames the players.
    /// </summary>
    /// <returns>The composer of the camera, for stages that need more or less room around the players.</returns>
    public static KerfuffleZooGroupComposer AddView(Vector3 centre, params Vector3[] angles) => AddView(centre, null, angles);

    /// <summary>Adds a stage's view with a centre that moves along with an object.</summary>
    public static KerfuffleZooGroupComposer AddView(Vector3 centre, Transform? carrier, Vector3[] angles)
    {
        var dummy = new GameObject("Camera dummy").Transform;
        var middle = carrier != null ? new GameObject("Middle", carrier).Transform : dummy;
        dummy.Position = middle.Position = centre;
        // The stage itself stays in the picture when somebody falls, and when nobody is left.
        dummy.GameObject.Add<CMTargetObject>(shown =>
        {
            shown._ToTrack = middle;
            shown.nonhumanWeighting = 1;
            shown.nonhumanRadius = 1;
        });
        dummy.GameObject.Add<FadeStageWeight>();
        dummy.GameObject.Add<ShowLastFall>();

        var marker = new GameObject("Camera marker");
        marker.Transform.Position = centre + angles[0];
        marker.Transform.LookAt(centre);
        marker.Add<GlobalCameraMarker>(marker =>
        {
            marker.CameraOffsets = [.. angles.Select(static angle => new CMOffsets.CMOffset { TargetOffset = angle })];
            marker.looping = true;
            marker.TrackingDummy = dummy;
        });

        var view = new GameObject("Game view");
        view.Transform.SetPose(marker.Transform.Position, marker.Transform.Rotation);
        view.Add<VirtualCamera>(static camera => camera.Lens = new LensSettings(32));
        view.Add<CameraEffects>();
        view.Add<OffsetFollow>(static follow => follow.Damping = new Vector3(0.5f));
        view.Add<KerfuffleZooGroupComposer>(static composer =>
        {
            composer.m_AdjustmentMode = AdjustmentMode.DollyOnly;
            // In modes that give bruisers no radius of their own, the margin of the picture makes up for it.
            composer.m_GroupFramingSize = GameModes.Current.Framing.PlayerRadius > 0 ? 0.95f : 0.72f;
            composer.m_MinimumDistance = 12;
            composer.m_MaximumDistance = 30;
            composer.HorizontalDamping = composer.VerticalDamping = 0.5f;
        });
        view.Add<GlideToWinners>();
        return view.Add<CMVcamTargeter>().KZCompositor;
    }
}
