using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>Doors that slide.</summary>
public abstract partial class Site
{
    /// <summary>
    /// A door of two leaves that slide apart along z when somebody comes near from either side. Leave them room, and give them a frame.
    /// </summary>
    /// <param name="foot">The middle of the threshold.</param>
    /// <param name="modes">The modes in which it opens. In all others it stays shut.</param>
    /// <returns>The group that holds its triggers.</returns>
    public Piece SlidingDoor(Vector3 foot, float width, float height, Stuff stuff, GameModeEnum modes = (GameModeEnum)(-1))
    {
        const float thick = 0.16f, gap = 0.02f, push = 0.2f, notices = 1.2f;
        var door = Group(OnTriggerStayApplyForce.SlidingDoor, foot);
        var leaves = Mirror(side =>
        {
            var leaf =
                Block("Leaf", foot + new Vector3(0, gap, side * width / 4), new Vector3(thick, height - 2 * gap, width / 2 - gap), stuff);
            leaf.Block("Lip", thick / 2 + 0.02f, height / 2 - gap + 0.005f, (-side * (width / 4 - 0.14f), -side * (width / 4 - 0.005f)),
                Stuff.Rubber.Dyed(Dyes.Ink)).Scenery();
            var slider = leaf.Sliding(Vector3.UnitZ, width / 4, mass: 40).Ungrabbable().With<SlidingDoorSound>().Joint!;
            // The shut leaf stands at one end of its travel, so the joint's anchor is the middle of that.
            (slider.AutoAnchor, slider.ConnectedAnchor) = (false, leaf.Transform.PointToWorld(Vector3.UnitZ * (side * width / 4)));
            return leaf;
        });
        List<Collider> triggers = [];
        foreach (var leaf in leaves)
        {
            var open = Maths.Direction(Maths.OnPlane(leaf.Transform.Position - door.Transform.Position, door.Transform.Up)) * push;
            triggers.Add(door.Trigger("Sensor", notices, (0.1f, height), width / 2).Add<OnTriggerStayApplyForce>(sensor =>
            {
                sensor.target = leaf.Body;
                sensor.openForce = open;
                sensor.closeForce = -open;
                sensor.validGameMode = modes;
            })
                    .Get<Collider>()!);
        }
        foreach (var leaf in leaves) triggers.ForEach(trigger => Physics.Ignore(trigger, leaf.Collider!));
        return door;
    }
}
