using KZ.Game.Critters;
using static MovementNode;

namespace KZ.Content;

/// <summary>
/// Adds four gulls to a stage. They sleep at first, then steal toys and drop them on bruisers, and in the end steal bruisers.
/// </summary>
public static class Gulls
{
    /// <summary>The greatest distance between neighbouring flight nodes. Nothing may stand between neighbours.</summary>
    public const float Neighbours = 7;

    const int Count = 4;

    /// <summary>Adds the gulls. Call this when the stage has its toys.</summary>
    /// <param name="flight">About a dozen points, 3 m above the floor.</param>
    /// <param name="perches">Four or more points on something solid, out of everybody's reach.</param>
    /// <param name="drops">Points 3 m beyond the edges.</param>
    /// <param name="hunted">The box outside which gulls leave everything alone.</param>
    public static CritterEscalationManager MoveIn(
        Stage stage, IEnumerable<Vector3> flight, IEnumerable<Vector3> perches, IEnumerable<Vector3> drops, Bounds hunted)
    {
        var nodes = stage.Group("Gull nodes");
        var (air, seats) = (Lay(flight, NodeType.Movement, 2),
            Lay(perches.Select(static at => at + Vector3.UnitY / 2), NodeType.Idle, 0.6f));
        foreach (var (i, one) in air.Index())
            foreach (var other in air.Skip(i + 1))
                if (Vector3.Distance(one.Transform.Position, other.Transform.Position) <= Neighbours) NodeRoutes.Join(one, other);
        NodeRoutes.Fill(air);

        // A gull grabs any body on its layers, floors included, so only toys are put there.
        foreach (var toy in stage.AllToys)
        {
            toy.SetLayerBelow(Layers.Find("Toy"));
            toy.Get<InteractableObject>()!.interactableObjectData.targetForCritters = true;
        }

        var manager = stage.Group("Gulls", hunted.Centre).Add<CritterEscalationManager>(Tune);
        manager.movementNodes = air;
        manager.idleNodes = seats;
        manager.dropNodes = Lay(drops, NodeType.Drop, 1.5f);
        manager.ValidTargetExtents = hunted.Extents;
        manager.birds =
        [
            .. Enumerable.Range(0, Count).Select(i => seats[i * (seats.Length - 1) / (Count - 1)].Transform.Position)
                .Select((seat, i) => Gull.Add(stage, seat + Vector3.UnitY * (Gull.Standing + 0.02f - 0.5f), 150 + i * 20)),
        ];
        return manager;

        MovementNode[] Lay(IEnumerable<Vector3> places, NodeType type, float radius) =>
            [.. places.Select(at => nodes.Group($"{type} node", at).Add<MovementNode>(node => (node.type, node.radius) = (type, radius)))];
    }

    /// <summary>Builds a board on top of a pole, placed by the middle of its upper side. Returns its perches.</summary>
    public static IEnumerable<Vector3> Roost(Stage stage, Vector3 top, int perches) =>
        stage.Block("Roost", top - Vector3.UnitY * 0.14f, new Vector3(perches * 1.2f, 0.14f, 0.6f), Stuff.Wood).Ungrabbable().Along(perches)
            .Points;

    static void Tune(CritterEscalationManager manager)
    {
        manager.useBirds = true;
        manager.birdMinStartDelay = 15;
        manager.birdMaxStartDelay = 22;
        manager.birdDropOnTargetChance = 50;
        manager.BirdStartingSearchDistance = 5;
        (manager.ActorLayerMask, manager.EnvironmentLayerMask) = (Layers.Mask("Actor"), Layers.Mask("Toy"));
        manager.SpawnDelayWeighting = Over(0, 0.06f);
        manager.AggressionScaling = Over(0.07f, 0.08f);
        manager.IdleToWanderWeight = Over(0.7f, 0.2f);
        (manager.AttackEnvironmentChance, manager.AttackPlayerChance) = (Over(0.5f, 0.5f), Over(0.45f, 0.5f));

        static Curve Over(float first, float last) => Curve.Linear(0, first, 1, last);
    }
}
