using Audio;

namespace KZ.Game.Critters;

/// <summary>What gulls, fish, mice and tentacles all do: take hold, hop about and make a sound.</summary>
static class Crittering
{
    /// <summary>Joins a body to its catch as the two are now.</summary>
    /// <param name="swivels">The catch turns freely about a point just above the holder's middle.</param>
    public static ConfigurableJoint Grip(this Body holder, Body held, float strength, bool swivels = false) =>
        holder.GameObject.Add<ConfigurableJoint>(joint =>
        {
            joint.Connected = held;
            joint.BreakForce = strength;
            joint.BreakTorque = strength;
            joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
            joint.TurnX = joint.TurnY = joint.TurnZ = swivels ? JointMotion.Free : JointMotion.Locked;
            if (swivels) joint.Anchor = new Vector3(0, 0.05f, 0);
        });

    /// <summary>Lets the next physics step break a grip, if there is one.</summary>
    public static void Loosen(Joint? grip)
    {
        if (grip != null) (grip.BreakForce, grip.BreakTorque) = (0, 0);
    }

    /// <summary>The body of a part below a critter's object, by the part's name.</summary>
    public static Body? Part(this Component critter, string name) => critter.Transform.FindDeep(name).Live()?.Get<Body>();

    /// <summary>The way from a body to a point, one metre long.</summary>
    public static Vector3 Towards(this Body body, Vector3 point) => Maths.Direction(point - body.Position);

    /// <summary>A jump ahead, and a little to one side.</summary>
    public static void Hop(this Body body, Body? tail)
    {
        body.Velocity = (body.Transform.Forward + body.Transform.Right * Dice.Shared.Range(-1f, 1f) + Vector3.UnitY) * 4;
        if (tail != null) tail.Velocity = body.Velocity / -20;
    }

    /// <summary>Plays a take of a sound at something; false when there is nothing to play or nothing to play it with.</summary>
    public static bool Play(AudioDataResult take, Transform at, float nearest, float farthest, float doppler = 0)
    {
        if (!take || !AudioController.HasInstance) return false;
        AudioController.Instance.Play3DAt(take.clip, at, volume: take.volume, pitch: take.pitch, minDistance: nearest,
            maxDistance: farthest, dopplerLevel: doppler);
        return true;
    }
}
