using KZ.Data.Loading;
using KZ.Movil;
using KZ.Networking.Components.Server;
using KZ.Networking.Messages;
using Skein.Components;
using Skein.Messaging;
using KZ.NetworkedInput;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Networking.Components.Client;

/// <summary>
/// Lets the digit keys drop a toy or a rival where the mouse points, or else in front of the player. The server spawns it.
/// </summary>
public sealed class KZClientItemSpawnInterface : NetComponent
{
    public const float SPAWN_REQUEST_COOLDOWN = 1;

    // A key's index is the id of its toy. The later ones fall from higher up, with a random rotation.
    static readonly Key[] Keys = [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Digit5, Key.Digit6, Key.Digit7, Key.Digit9];
    const int FirstHighDrop = 4;

    float _currentRequestCooldown = SPAWN_REQUEST_COOLDOWN;

    public void RequestObjectSpawn(int objectID, Vector3 offset, bool rotate) =>
        Request(NET_SPAWN_OBJECT, objectID, GetCursorWorldPosition() + offset, rotate);

    public void RequestAIActorSpawn(Vector3 offset) =>
        Request(NET_SPAWN_ACTOR, KZServerItemSpawner.ActorId, GetCursorWorldPosition() + offset, rotate: false);

    /// <summary>Without effect: other kinds of computer bruiser are dropped like toys, by their ids.</summary>
    public void RequestAIActorSpawn(int objectID, Vector3 offset) { }

    /// <summary>The point under the mouse; the origin without a mouse or a hit.</summary>
    public static Vector3 GetCursorWorldPosition() => Pointed() ?? Vector3.Zero;

    static Vector3? Pointed()
    {
        if (InputDevices.Mouse is not { } mouse || Camera.Main.Live() is not { } camera) return null;
        var (origin, direction) = camera.ScreenToRay(mouse.Position);
        return Physics.Ray(origin, direction, out var hit) ? hit.Point : null;
    }

    protected override void OnFrame()
    {
        if (_currentRequestCooldown < SPAWN_REQUEST_COOLDOWN)
        {
            _currentRequestCooldown += Clock.Delta;
            return;
        }
        if (InputDevices.Keyboard is not { } keyboard || InputDriver.PlayerIsAway) return;
        for (var id = 0; id < Keys.Length; id++)
        {
            var high = id >= FirstHighDrop;
            if (keyboard[Keys[id]].Released) Request(NET_SPAWN_OBJECT, id, DropPoint(id, Vector3.UnitY * (high ? 4 : 2)), rotate: high);
        }
    }

    /// <summary>
    /// The point under the mouse, if one can stand there, or else a point in front of the player: few players aim when they want a rival.
    /// </summary>
    static Vector3 DropPoint(int id, Vector3 offset)
    {
        if (Pointed() is { } at && KZInvocadorMovil.HasFloor(at)) return at + offset;
        // A rival already steers while it falls. From higher up, that can take it over an edge.
        if (KZServerItemSpawner.Invocables?.ElementAtOrDefault(id) is { Type: SpawnType.Actor } rival) offset = rival.Offset;
        return KZInvocadorMovil.PosicionDelante() + offset;
    }

    void Request(short code, int objectID, Vector3 at, bool rotate)
    {
        _currentRequestCooldown = 0;
        NetMessenger.SendAsClient(code, new NetSpawnObjectMessage(objectID, at, rotate));
    }
}
