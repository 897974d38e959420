/*
 * Shows that the platform's dialog stops game time while it waits for an answer. Build sets out
 * the surroundings, starts the platform services through PlatformStart, and adds a cube whose
 * Turning component opens the dialog after a second. Each answer schedules the next question, so
 * the cycle goes on while the component lives.
 */
using LV.CorePlatform;

namespace KZ.Show;

/// <summary>A turning cube, and a question that stops it until somebody answers.</summary>
public sealed class PlatformScene : ShowScene
{
    public override string Name => "platform";
    public override string Shows => "the plain dialog window stops a turning cube";

    public override void Build()
    {
        new Diorama().Build();
        new GameObject("Start").Add<PlatformStart>();
        var cube = new GameObject("Cube").Add<MeshRenderer>();
        cube.Transform.Position = new Vector3(-1.05f, 1.75f, 0.4f);
        cube.Mesh = MeshKit.Box(new Vector3(0.5f), 0.06f, 2);
        cube.SharedMaterial = Material.Lit(new Colour(0.3f, 0.75f, 0.95f), "Cube");
        cube.GameObject.Add<Turning>();
    }

    sealed class Turning : Component
    {
        protected override void OnStarted()
        {
            // The event is reached through the type, not an instance, so OnDestroyed has to take
            // the handler off again.
            PlatformEvents.OnPlatformGamePauseEvent += Pause;
            Later(Ask, 1);
        }

        /// <summary>
        /// The angle follows from Clock.Now, not from a running sum: 90 degrees a second, a full
        /// turn in four.
        /// </summary>
        protected override void OnFrame() => Transform.Rotation = Maths.FromEuler(0, (float)Clock.Now * 90, 0);

        protected override void OnDestroyed() => PlatformEvents.OnPlatformGamePauseEvent -= Pause;

        static void Pause(bool paused) => Clock.Scale = paused ? 0 : 1;

        void Ask() => BasePlatformManager.Instance.ShowSystemMessageYESNO(
            "RETRY SAVING?\n\nThe cube stands still until you answer. YES lets it turn for another second, NO for three.",
            () => Later(Ask, 1), () => Later(Ask, 3));
    }
}
