using KZ.Game.Critters;
using static MovementNode;

namespace KZ.Content;

/// <summary>Four gulls for a stage. They sleep at first, then steal toys and drop them on people, and in the end steal people.</summary>
public static class Gulls
{
    /// <summary>Flight nodes up to so far apart are neighbours, and nothing may stand between them.</summary>
    public const float Neighbours = 7;

    const int Count = 4;

    /// <summary>Call it when the stage has its toys.</summary>
    /// <param name="flight">About a dozen points, 3 above the floor.</param>
    /// <param name="perches">Points on something solid, out of everybody's reach; four or more.</param>
    /// <param name="drops">Points 3 beyond the edges.</param>
    /// <param name="hunted">What leaves this box is left alone.</param>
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

        // A gull takes hold of any body on its layers, also of a floor.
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

    /// <summary>A board for the top of a pole, by the middle of its upper side; gives its perches.</summary>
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
