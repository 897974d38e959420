/*
 * Keeps one synced height, the tide, which the water, the kill floor and the boats all follow, so
 * the flood has to move only that one transform. Add sets this up and schedules the end at 100 on
 * the stage's clock. The bucket appears ahead of that by the tipping time; then the machine with
 * authority runs Rise, and the others get the height through the router. The bucket is mere show
 * and does not drive the water.
 */
using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The moat and its flood, which ends the round: a giant bucket is emptied into it until the crane's seat is under water.
/// </summary>
static class Moat
{
    const float Rising = 0.15f, Highest = 2.4f, Tipping = 2.5f;

    /// <summary>The place of the bucket's lip while it pours.</summary>
    static readonly Vector3 Lip = new(Containers.Berth, 4.2f, 11);

    public static void Add(Stage stage)
    {
        var tide = stage.Group("Tide", Vector3.UnitY * Containers.Surface)
            .With<TransformSyncRouter>(static router => router.DeltaThreshold = 0.01f).Transform;
        // The water exists from the start on every machine, while synced objects wait for the server.
        var moat = stage.Group("Water level", tide.Position).With<WaterLevel>(level => level.Tide = tide).Transform;
        // As a child of the water level, the kill floor stays 0.6 below the surface while the
        // flood rises.
        stage.KillFloor("Moat", below: Containers.Surface - 0.6f).Transform.SetParent(moat);
        var look = new WaterLook(new(0.7f, 0.92f, 0.88f), new(0.14f, 0.5f, 0.6f), Colour.White);
        Water.Fill("Moat water", tide.Position, new(2 * Sandpit.Radius, 14, 2 * Sandpit.Radius), look, round: true)
            .Transform.SetParent(moat);

        // Stays null where the visual step is not run, hence the null check in Appear.
        Piece? bucket = null;
        stage.VisualOnly(() =>
        {
            bucket = Bucket(stage);
            Sandpit.Boats(stage, tide);
        });
        stage.At(100, Escalation.Final, Appear, () =>
        {
            // Switching on a bucket that is already on changes nothing, so this call matters only
            // if the earlier one did not happen.
            Appear();
            if (Stage.HasAuthority) stage.Run(Rise(tide));
        }, lead: Tipping);

        void Appear() => bucket?.Object.SetActive(true);
    }

    static IEnumerator<Wait> Rise(Transform tide)
    {
        // The level gains 0.15 a second at any frame rate, which is about 6.7 seconds for each
        // unit. It can end above Highest by less than one frame's gain.
        while (tide.Position.Y < Highest)
        {
            yield return Wait.NextFrame;
            tide.Position += Vector3.UnitY * (Rising * Clock.Delta);
        }
    }

    /// <summary>Builds the bucket, switched off. Once switched on, it comes down from above, tips, and pours.</summary>
    static Piece Bucket(Stage stage)
    {
        const float radius = 4.2f, height = 7.5f;
        var all = stage.Group("Pouring", Lip);
        var bucket = all.Group("Bucket");
        var plastic = Stuff.Plastic.Dyed(Coral).Scaled(3);
        // The base is 7.5 below the group's origin and the axis 4.2 along z from it, which puts
        // the edge of the rim at the origin. The bucket therefore tips about its lip.
        bucket.Lathe("Bucket", new(0, -height, radius), plastic.Printed(Print.Dots(White, 2)), new(0, 0), new(radius - 1, 0),
            new(radius, height),
            new(radius - 0.25f, height), new(radius - 1.2f, 0.3f), new(0, 0.3f));
        bucket.Shape("Rim", new(0, 0, radius), static () => MeshKit.Ring(radius, 0.3f), plastic.Dyed(Butter)).Shadowless();

        var stream = all.Group("Stream", new(0, 0, -0.3f), new(70, 180, 0)).Add<ParticleSystem>(static water =>
        {
            water.SharedMaterial = ParticleMaterials.Puff;
            water.Colour = new(0.42f, 0.76f, 0.86f);
            water.OtherColour = new Colour(0.85f, 0.97f, 1);
            water.Rate = 0;
            water.Shape = EmissionShape.Box(new(2.2f, 0.5f, 0.5f));
            water.Speed = (2, 3);
            water.Gravity = 0.6f;
            water.Lifetime = 1.2f;
            water.Size = (0.6f, 1.3f);
            water.Limit = 400;
        });
        var gush = all.LoopedSound("bucket-pour-loop", 1);
        all.Animated((_, time) =>
        {
            // The drop slows down while the tilt speeds up. At time 1.25 tipped is 0.5: the bucket
            // is 3 above its place and leans 26 degrees. At 2.5 it is down and leans 105, give or
            // take the sway of 2.
            var tipped = Math.Min(time / Tipping, 1);
            bucket.Transform.LocalPosition = Vector3.UnitY * (12 * (1 - tipped) * (1 - tipped));
            bucket.Transform.LocalEulerAngles = new Vector3(-105 * tipped * tipped + MathF.Sin(time * 2) * 2, 0, 0);
            // The water starts at time 2, when tipped reaches 0.8. A rate above 0 then marks that
            // pouring has begun, so the sound is started only once.
            if (tipped < 0.8f || stream.Rate > 0) return;
            stream.Rate = 300;
            gush.Play();
        }).Object.SetActive(false);
        return all;
    }

    sealed class WaterLevel : Component
    {
        public Transform Tide { get; set; } = null!;

        protected override void OnFrame()
        {
            if (Transform.Position != Tide.Position) Transform.Position = Tide.Position;
        }
    }
}
