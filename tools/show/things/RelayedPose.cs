/*
 * Sends a body's position and rotation from the server and, on remote clients, keeps the last
 * record as a target that OnStep approaches; both sides must keep the same field order.
 */
using KZ.Online;

namespace KZ.Show;

/// <summary>Shows a body on remote clients where the server has it. There it is kinematic, and glides from record to record.</summary>
[Needs(typeof(Body))]
public sealed class RelayedPose : Relayed
{
    const float Follow = 0.3f, JumpBeyond = 3;

    Body body = null!;
    (Vector3 Position, Quaternion Rotation)? target;

    public override void EscribirEstado(BinaryWriter escritor)
    {
        KZRedEscena.Escribir(escritor, body.Position);
        KZRedEscena.Escribir(escritor, body.Rotation);
    }

    public override void LeerEstado(BinaryReader lector)
    {
        var (position, rotation) = (KZRedEscena.LeerVector(lector), KZRedEscena.LeerRotacion(lector));
        // A proper rotation has length 1; a record far from that is dropped and the old target
        // stays.
        if (rotation.LengthSquared() is < 0.5f or > 2) return;
        if (target is null || Vector3.Distance(position, body.Position) > JumpBeyond) body.Teleport(position, rotation);
        target = (position, rotation);
    }

    protected override void OnCreated()
    {
        body = Get<Body>()!;
        if (KZRedEscena.EsClienteRemoto) body.Kinematic = true;
    }

    protected override void OnStep()
    {
        if (target is not var (position, rotation)) return;
        // Each step covers 0.3 of what is left: 1 m shrinks to 0.7, then 0.49.
        body.MoveTo(Vector3.Lerp(body.Position, position, Follow));
        body.TurnTo(Quaternion.Slerp(body.Rotation, rotation, Follow));
    }
}
