/*
 * Builds the pools of track pieces that the train runs on. Lay fills a TrackPool with one pool for
 * each Direction, and each pool gets its pieces from Section, which adds the collider, the chain
 * of nodes and the TrackMover. Line is the one definition of the track's course: nodes, end offset
 * and CanyonScenery all follow it, so a change there moves them together.
 */
using KZ.Stages.Train;
using Skein.Pooling;
using static KZ.Stages.Train.TrackPool;

namespace KZ.Content;

/// <summary>The pieces of the line: felt ground, the track in a smooth S-bend, and the waypoints for the bogies.</summary>
static class Canyon
{
    const float Swerve = 12, HalfWidth = 100, NodesApart = 2;
    /// <summary>
    /// Dress places decoration i at z 6 + i * 12, so the last of eight is at 90. CanyonScenery.Prop
    /// has to know a look for each number.
    /// </summary>
    const int Props = 8;

    public static TrackPool Lay(Stage stage)
    {
        var track = new GameObject("Track");
        // One instance serves all pools, because it caches meshes by name; the six straight pieces
        // then share one ground.
        var scenery = new CanyonScenery();
        var line = track.Add<TrackPool>(line =>
        {
            line.trackPoolStright = Pieces(Direction.Straight, 6);
            line.trackPoolLeft = Pieces(Direction.Left, 5);
            line.trackPoolRight = Pieces(Direction.Right, 5);
            (line.trackEscalationStart, line.trackEscalationEnd) = (Pieces(Direction.EscalationStart, 1), Pieces(Direction.EscalationEnd, 1));
            (line.maxWonderArea, line.forceReturnArea) = (30, 40);
            (line.startEscalationRange, line.escalationDurationRange) = (new(8, 10), new(80));
        });
        track.Add<TrackSync>(sync => sync._trackPool = line);
        track.Add<TrackSyncRouter>();
        return line;

        Pool Pieces(Direction kind, int count) => Pools.Local<TrackMover>($"{kind} pieces", count, () => Section(stage, scenery, kind));
    }

    /// <summary>The point of the track at a distance along a piece, in the piece's frame.</summary>
    public static Vector3 Line(Direction kind, float z)
    {
        // This curve is level at both ends, so any piece can follow any other without a kink. For
        // Right, x is 6 halfway and 12 at the end. The clamp holds x still beyond the ends, where
        // CanyonScenery also samples.
        var share = Math.Clamp(z / PieceLength, 0, 1);
        return new((kind == Direction.Left ? -Swerve : kind == Direction.Right ? Swerve : 0) * share * share * (3 - 2 * share), 0, z);
    }

    static GameObject Section(Stage stage, CanyonScenery scenery, Direction kind)
    {
        var section = new GameObject(kind.ToString());
        // The box is 2 high with its middle at -1, which puts the ground at y 0, the height of
        // Line.
        section.Add<BoxCollider>(static ground =>
            (ground.Centre, ground.Size) = (new Vector3(0, -1, PieceLength / 2), new Vector3(2 * HalfWidth, 2, PieceLength)));
        section.Add<Body>().Kinematic = true;
        section.Add<InteractableObject>(static record =>
        {
            (record.damageModifier, record.grabModifier) = (InteractableObject.Damage.Special_Train, InteractableObject.Grab.Ignore);
            record.priorityModifier = InteractableObject.Priority.Ignore;
            record.interactableObjectData.targetForActors = false;
        });

        var nodes = new TrackNode[(int)(PieceLength / NodesApart)];
        // Going backwards means that the next node exists when a node is linked to it. The last
        // one finds none and gets null. It stands one step before the end, so it doesn't coincide
        // with the first node of a piece that follows.
        for (var i = nodes.Length - 1; i >= 0; i--)
        {
            nodes[i] = new GameObject("Node", section.Transform).Add<TrackNode>();
            nodes[i].Transform.LocalPosition = Line(kind, i * NodesApart) with { Y = CircusTrain.AxleHeight };
            nodes[i].NextPoint = nodes.ElementAtOrDefault(i + 1);
        }
        var piece = section.Add<TrackMover>(piece =>
        {
            // The end of the track in the piece's own frame, for example (-12, 0, PieceLength) for
            // Left.
            piece.trackSectionOffset = Line(kind, PieceLength);
            piece._connections = nodes;
            piece._spawnOptions = [Direction.Straight, Direction.Left, Direction.Right];
            piece._props = new GameObject?[Props];
        });
        // Dress loops over _props and fills it, so the array must have been set above. Its entries
        // stay null where visuals are skipped.
        stage.VisualOnly(() => scenery.Dress(piece, kind, HalfWidth));
        return section;
    }
}
