using KZ.Content;
using KZ.Core;
using KZ.Networking;
using KZ.Objetos;

namespace KZ.Show;

/// <summary>Joins a match in the tub on another machine, and keeps telling what it has there.</summary>
public sealed class TubGuest : GameScene
{
    public override string Name => "tub-join";
    public override string Shows => "joins a host that plays in the tub: -port N, -loss PERCENT, -latency MILLISECONDS";

    /// <summary>The door's free edge, the pooled toys and the shields.</summary>
    public static IEnumerable<Vector3> Places() =>
    [
        Tub.Door.Transform.PointToWorld(Vector3.UnitX), .. Tub.Toybox._Pool.Select(static toy => toy.Transform.Position),
        .. Find.All<KZEscudoCapitan>().Select(static shield => shield.Transform.Position),
    ];

    /// <summary>Lists the toys in play, who carries a shield and in which phase, and who is in the water.</summary>
    public static string State() => string.Join(", ",
    [
        .. Tub.Toybox._Pool.Select(static toy => toy.Get<PooledToy>()!.Active && toy.Get<InteractableObject>()!.Enabled ? "in play" : "parked"),
        .. Find.All<KZEscudoCapitan>().Select(static shield => $"{shield.Portador.Live()?.netId.Value} {shield.FaseActual}"),
        $"{Voriz.Actor.CachedActors.Count(static actor => actor.bodyHandeler.Hips.PartBuoyancy!.Liquid != null)} wet",
    ]);

    public override void Build() => new GameObject("Joiner").Add<Joiner>();

    sealed class Joiner : Component
    {
        protected override void OnStarted()
        {
            GameObject.KeepAcrossScenes();
            Tub.Register();
            LocalGame.Enter(0);
            Guest.WorsenLine(Global.Instance.WireManager!);
            RemoteGame.Join("127.0.0.1", (int)NetTrial.Number("-port", NetTrial.Port));
            Run(Report());
        }

        static IEnumerator<Wait> Report()
        {
            while (true)
            {
                yield return 0.25f;
                if (Scenes.Active.Name != Tub.Key || Voriz.Actor.CachedActors.Count == 0) continue;
                Guest.Tell($"{State()}|{string.Join('|', Places().Select(static at => FormattableString.Invariant($"{at.X} {at.Y} {at.Z}")))}");
            }
        }
    }
}
