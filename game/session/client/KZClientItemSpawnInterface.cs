using KZ.Data.Loading;
using KZ.Movil;
using KZ.Networking.Components.Server;
using KZ.Networking.Messages;
using Skein.Components;
using Skein.Messaging;
using KZ.NetworkedInput;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Networking.Components.Client;

/// <summary>The digit keys ask the server to drop a toy or a rival where the mouse points, or else before the player.</summary>
public sealed class KZClientItemSpawnInterface : NetComponent
{
    public const float SPAWN_REQUEST_COOLDOWN = 1;

    // A key's place is the id of its toy. The later ones fall from higher up, and turned.
    static readonly Key[] Keys = [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Digit5, Key.Digit6, Key.Digit7, Key.Digit9];
    const int FirstHighDrop = 4;

    float _currentRequestCooldown = SPAWN_REQUEST_COOLDOWN;

    public void RequestObjectSpawn(int objectID, Vector3 offset, bool rotate) =>
        Request(NET_SPAWN_OBJECT, objectID, GetCursorWorldPosition() + offset, rotate);

    public void RequestAIActorSpawn(Vector3 offset) =>
        Request(NET_SPAWN_ACTOR, KZServerItemSpawner.ActorId, GetCursorWorldPosition() + offset, rotate: false);

    /// <summary>The other kinds of computer bruiser are dropped like toys, by their ids: this form asks for nothing.</summary>
    public void RequestAIActorSpawn(int objectID, Vector3 offset) { }

    /// <summary>What the mouse points at; the origin without a mouse or a hit.</summary>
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

    /// <summary>Where nothing could stand under the pointer it comes down before the player: few point anywhere when they want a rival.</summary>
    static Vector3 DropPoint(int id, Vector3 offset)
    {
        if (Pointed() is { } at && KZInvocadorMovil.HasFloor(at)) return at + offset;
        // A rival steers already as it falls: from higher up that can take it over an edge.
        if (KZServerItemSpawner.Invocables?.ElementAtOrDefault(id) is { Type: SpawnType.Actor } rival) offset = rival.Offset;
        return KZInvocadorMovil.PosicionDelante() + offset;
    }

    void Request(short code, int objectID, Vector3 at, bool rotate)
    {
        _currentRequestCooldown = 0;
        NetMessenger.SendAsClient(code, new NetSpawnObjectMessage(objectID, at, rotate));
    }
}
