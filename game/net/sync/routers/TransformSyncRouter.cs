using Voriz;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>Carries position, Euler angles in degrees, and scale: nine channels.</summary>
public class TransformSyncRouter() : PoseSyncRouter(rotationChannels: 3, rotationRange: 360, Names)
{
    [KeptOnReset("constant")] static readonly Signatures Names = new(typeof(TransformSyncRouter));

    bool? belongsToMap;

    /// <summary>On the server: the real time at which a position or rotation channel last changed.</summary>
    public double KZUltimoCambio { get; set; }

    /// <summary>How many resends are still owed after that change.</summary>
    public int KZAsentarPendiente { get; set; }

    /// <summary>A hash of the position and rotation channels.</summary>
    public int KZHuella() =>
        unchecked(((((PositionX * 31 + PositionY) * 31 + PositionZ) * 31 + RotationX) * 31 + RotationY) * 31 + RotationZ);

    /// <summary>Whether the object belongs to the stage, not to a bruiser or its costume. Decided at the first call.</summary>
    public bool KZEsDelMapa() => belongsToMap ??= !Lazy && !IsOfBruiser(this) && !IsOfBruiser(SyncTarget);

    public bool KZEsPiezaDeMapaEnCliente() => !NetworkServer.active && NetworkClient.active && KZEsDelMapa();

    protected override void CalculateRotationMappings(Quaternion rotation) =>
        Sample(Rotation, Maths.ToEuler(rotation), _RotationMapping, ThriftyTurns ? 0 : RotationThreshold ?? DeltaThreshold);

    protected override Quaternion GetRecontructedRotation() => Maths.FromEuler(Upcast(Rotation, _RotationMapping));

    private protected override void OnChannelMoved(int channel)
    {
        if (channel < Rotation + 3) (KZUltimoCambio, KZAsentarPendiente) = (Clock.RealNow, 2);
    }

    static bool IsOfBruiser(Component? component) => component != null && component.GetInParents<Actor>(inactive: true) != null;
}
