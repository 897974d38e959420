using Voriz;
using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>
/// Animates the legs of a running bruiser. A bruiser rolls on a ball, far faster than the rig's short legs step. So that it does not skate,
/// the drawn legs take quick steps that match the ground it covers; at all other times they follow the rig.
/// </summary>
[CallOrder(-1)]
sealed class RunningLegs : Component
{
    /// <summary>The metres that two steps cover.</summary>
    const float Stride = 1.1f;

    /// <summary>The range of speeds for the legs. They keep pattering against a wall, and no faster on a lorry.</summary>
    const float Slowest = 1.5f, Fastest = 4.6f;

    /// <summary>The seconds of the transition between the rig's legs and these.</summary>
    const float BlendTime = 0.1f;

    /// <summary>The height above which a foot of the rig counts as kicking, and is shown where it is.</summary>
    const float KickHeight = 0.36f;

    /// <summary>The path of a sole over the share of a stride: ahead, up, and degrees of toes down. It begins on the ground.</summary>
    static readonly (float Share, Vector3 Pose)[] Way =
    [
        (0, new(0.19f, 0.01f, -14)), (0.1f, new(0.08f, 0, 0)), (0.22f, new(-0.052f, 0, 0)), (0.34f, new(-0.184f, 0.06f, 26)),
        (0.47f, new(-0.28f, 0.17f, 70)), (0.62f, new(-0.14f, 0.17f, 48)), (0.78f, new(0.13f, 0.1f, -5)), (0.9f, new(0.25f, 0.08f, -32)),
        (1, new(0.19f, 0.01f, -14)),
    ];

    [Authored] public Transform[] Bones = [];

    readonly float[] blends = new float[2];
    Actor actor = null!;
    Vector3 lastPlace;
    float share;

    protected override void OnAttached() => actor = Get<Actor>()!;

    protected override void OnLateFrame()
    {
        if (actor.bodyHandeler == null || actor.controlHandeler is not { } driver) return;
        var ball = actor.bodyHandeler.Ball.PartTransform;
        var covered = ((ball.DrawnPosition - lastPlace) with { Y = 0 }).Length();
        lastPlace = ball.DrawnPosition;
        var size = ball.WorldScale.Y;
        share = (share + Math.Clamp(covered / size, Slowest * Clock.Delta, Fastest * Clock.Delta) / Stride) % 1;

        var hips = Bones[(int)Hips].DrawnRotation;
        var ahead = Vector3.Transform(Vector3.UnitZ, hips);
        var runs = actor.actorState == Actor.ActorState.Run && Vector3.Transform(Vector3.UnitY, hips).Y > 0.75f;
        // The visible bones of some skins are children of the rig, and would be left behind.
        runs &= Get<Visual.KZMaterialesEspeciales>().Live() is not { ShowsBones: true };
        var ground = Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(MathF.Atan2(ahead.X, ahead.Z));
        ground.Translation = ball.DrawnPosition - new Vector3(0, CubSkeleton.BallRadius * size, 0);
        Step(-1, runs && !driver.leftKick, share, ground);
        Step(1, runs && !driver.rightKick, (share + 0.5f) % 1, ground);
    }

    void Step(int side, bool runs, float at, in Matrix4x4 ground)
    {
        // Other machines recognise a kick only by the height of the foot.
        var lower = CubSkeleton.Of(LeftLeg.On(side));
        var rigSole = Vector3.Transform(new Vector3(0, -lower.Centre.Y, 0), Bones[(int)LeftLeg.On(side)].DrawnMatrix);
        runs &= rigSole.Y - ground.Translation.Y < KickHeight * ground.M22;
        ref var blend = ref blends[(side + 1) / 2];
        if (!runs && blend == 0) return;
        blend = Maths.MoveTowards(blend, runs ? 1 : 0, Clock.Delta / BlendTime);

        var next = 1;
        while (Way[next].Share < at) next++;
        var (from, to) = (Way[next - 1], Way[next]);
        var pose = Vector3.Lerp(from.Pose, to.Pose, (at - from.Share) / (to.Share - from.Share));
        var sole = new Vector3(lower.Centre.X, pose.Y, pose.X);
        var shin = Maths.FromEuler(pose.Z, 0, 0);
        var knee = sole + Vector3.Transform(new Vector3(0, CubSkeleton.KneeHeight, 0), shin);
        Place(LeftBoot.On(side), knee, shin, ground, blend);
        // The thigh only points at the hip: its upper end slides about inside the belly.
        var hip = CubSkeleton.Of(LeftThigh.On(side)).Pivot + new Vector3(0, 0.08f, 0);
        Place(LeftHaunch.On(side), knee, Maths.FromTo(Vector3.UnitY, hip - knee), ground, blend);
    }

    /// <summary>Moves a bone, whose origin is in the knee, from its pose in the rig towards a pose over the ground.</summary>
    void Place(CubBone which, Vector3 position, Quaternion rotation, in Matrix4x4 ground, float blend)
    {
        var bone = Bones[(int)which];
        var rest = CubSkeleton.Of(which);
        if (!Matrix4x4.Invert(bone.Parent!.DrawnMatrix, out var toParent)) return;
        var pose = (Matrix4x4.CreateFromQuaternion(rotation) with { Translation = position }) * ground * toParent;
        if (!Matrix4x4.Decompose(pose, out _, out rotation, out position)) return;
        bone.LocalPosition = Vector3.Lerp(rest.Offset, position, blend);
        bone.LocalRotation = Quaternion.Slerp(Quaternion.Identity, rotation, blend);
    }
}
