using KZ.Networking.Components.Server;
using KZ.Networking.Messages;
using Skein.Components;
using Skein.Messaging;
using KZ.NetworkedInput;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Networking.Components.Client;

/// <summary>The digit keys ask the server to drop a toy or a rival where the mouse points.</summary>
public sealed class KZClientItemSpawnInterface : NetComponent
{
    public const float SPAWN_REQUEST_COOLDOWN = 1;

    // A key's place is the id of its toy. The later ones fall from higher up, and turned.
    static readonly Key[] Keys = [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Digit5, Key.Digit6, Key.Digit7, Key.Digit9];
    const int FirstHighDrop = 4;

    float _currentRequestCooldown = SPAWN_REQUEST_COOLDOWN;

    public void RequestObjectSpawn(int objectID, Vector3 offset, bool rotate) => Request(NET_SPAWN_OBJECT, objectID, offset, rotate);

    public void RequestAIActorSpawn(Vector3 offset) => Request(NET_SPAWN_ACTOR, KZServerItemSpawner.ActorId, offset, rotate: false);

    /// <summary>The other kinds of computer bruiser are dropped like toys, by their ids: this form asks for nothing.</summary>
    public void RequestAIActorSpawn(int objectID, Vector3 offset) { }

    /// <summary>What the mouse points at; the origin without a mouse or a hit.</summary>
    public static Vector3 GetCursorWorldPosition()
    {
        if (InputDevices.Mouse is not { } mouse || Camera.Main.Live() is not { } camera) return Vector3.Zero;
        var (origin, direction) = camera.ScreenToRay(mouse.Position);
        return Physics.Ray(origin, direction, out var hit) ? hit.Point : Vector3.Zero;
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
            if (keyboard[Keys[id]].Released) RequestObjectSpawn(id, Vector3.UnitY * (high ? 4 : 2), rotate: high);
        }
    }

    void Request(short code, int objectID, Vector3 offset, bool rotate)
    {
        _currentRequestCooldown = 0;
        NetMessenger.SendAsClient(code, new NetSpawnObjectMessage(objectID, GetCursorWorldPosition() + offset, rotate));
    }
}
