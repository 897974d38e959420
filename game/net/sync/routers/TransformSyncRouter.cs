using KZ.Online;
using Skein.StateSync.Routers.Mappings;
using Voriz;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>Synchronises a pose with its rotation as Euler angles in degrees: nine channels.</summary>
public class TransformSyncRouter() : PoseSyncRouter(rotationChannels: 3, rotationRange: 360, Names)
{
    /// <summary>With this range no angle takes more than two bytes, in steps of 0.16 degrees.</summary>
    const float CompactRange = 5160;

    [KeptOnReset("constant")] static readonly Signatures Names = new(typeof(TransformSyncRouter));

    /// <summary>
    /// Saves bytes where many parts turn, as in a ragdoll: coarser angles, sent once the whole turn passes the threshold.
    /// </summary>
    public bool CompactRotation;

    Quaternion sampledRotation;
    bool? belongsToMap;

    /// <summary>On the server: the real time at which a position or rotation channel last changed.</summary>
    public double KZUltimoCambio { get; set; }

    /// <summary>Counts the resends after that change down from two. Nothing goes by it: <see cref="ResendSchedule"/> says when to resend.</summary>
    public int KZAsentarPendiente { get; set; }

    /// <summary>A hash of the position and rotation channels. Nothing goes by it, either.</summary>
    public int KZHuella() =>
        unchecked(((((PositionX * 31 + PositionY) * 31 + PositionZ) * 31 + RotationX) * 31 + RotationY) * 31 + RotationZ);

    /// <summary>Whether the object belongs to the stage, not to a bruiser or its costume. Decided at the first call.</summary>
    public bool KZEsDelMapa() => belongsToMap ??= !Lazy && !IsOfBruiser(this) && !IsOfBruiser(SyncTarget);

    /// <summary>Whether this machine is a guest that is shown a piece of the stage. Nothing asks for it.</summary>
    public bool KZEsPiezaDeMapaEnCliente() => !NetworkServer.active && NetworkClient.active && KZEsDelMapa();

    internal override bool ResendIfDue()
    {
        if (!base.ResendIfDue()) return false;
        if (KZAsentarPendiente > 0 && Clock.RealNow - KZUltimoCambio >= KZSincronizarJuntasLan.EsperaAsentar) KZAsentarPendiente--;
        return true;
    }

    protected override void InitMappings()
    {
        base.InitMappings();
        if (CompactRotation) _RotationMapping = new SyncMapping(CompactRange);
    }

    protected override void CalculateRotationMappings(Quaternion rotation)
    {
        var threshold = RotationThreshold ?? DeltaThreshold;
        if (CompactRotation && !SamplesExactly)
        {
            if (Maths.Angle(rotation, sampledRotation) < threshold) return;
            threshold = 0;
        }
        sampledRotation = rotation;
        Sample(Rotation, Maths.ToEuler(rotation), _RotationMapping, threshold);
        // All three angles go together. Those of a steep thing change a lot while it hardly turns: after a lost packet a new one
        // beside two old ones would show another turn.
        var angles = Bits(Rotation, 3);
        if ((syncVarDirtyBits & angles) != 0) SetDirtyBit(angles);
    }

    protected override Quaternion GetRecontructedRotation() => Maths.FromEuler(Upcast(Rotation, _RotationMapping));

    private protected override void OnChannelMoved(int channel)
    {
        if (channel >= Rotation + 3) return;
        KZUltimoCambio = Clock.RealNow;
        KZAsentarPendiente = 2;
    }

    static bool IsOfBruiser(Component? component) => component != null && component.GetInParents<Actor>(inactive: true) != null;
}
