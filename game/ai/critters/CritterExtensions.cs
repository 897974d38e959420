using Audio;

namespace KZ.Game.Critters;

/// <summary>Helpers that gulls, fish, mice and tentacles share: to grip, to hop, and to play sounds.</summary>
static class CritterExtensions
{
    /// <summary>Joins two bodies in their current pose.</summary>
    /// <param name="swivels">Whether the held body can turn freely, about a point just above the holder's centre.</param>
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

    /// <summary>Breaks a grip, if there is one, in the next physics step.</summary>
    public static void BreakGrip(Joint? grip)
    {
        if (grip != null) (grip.BreakForce, grip.BreakTorque) = (0, 0);
    }

    /// <summary>The body of a part of a critter, by the part's name.</summary>
    public static Body? Part(this Component critter, string name) => critter.Transform.FindDeep(name).Live()?.Get<Body>();

    /// <summary>The direction from a body to a point, of length 1.</summary>
    public static Vector3 Towards(this Body body, Vector3 point) => Maths.Direction(point - body.Position);

    /// <summary>Lets a critter jump ahead, and a little to one side.</summary>
    public static void Hop(this Body body, Body? tail)
    {
        body.Velocity = (body.Transform.Forward + body.Transform.Right * Dice.Shared.Range(-1f, 1f) + Vector3.UnitY) * 4;
        if (tail != null) tail.Velocity = body.Velocity / -20;
    }

    /// <summary>Plays a sound at an object. False when the clip or the audio controller is missing.</summary>
    public static bool Play(AudioDataResult take, Transform at, float nearest, float farthest, float doppler = 0)
    {
        if (!take || !AudioController.HasInstance) return false;
        AudioController.Instance.Play3DAt(take.clip, at, volume: take.volume, pitch: take.pitch, minDistance: nearest,
            maxDistance: farthest, dopplerLevel: doppler);
        return true;
    }
}
