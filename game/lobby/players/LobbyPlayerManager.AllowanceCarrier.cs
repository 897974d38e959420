using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;

namespace KZ.Platform.Lobby;

/// <summary>The state of a controller's slot. The two waiting values occur only in a member's own record.</summary>
public enum Permission { Out, Requesting, In, Leaving }

partial class LobbyPlayerManager
{
    /// <summary>The slots of one lobby user, one for each controller.</summary>
    public sealed class AllowanceCarrier(int playerID)
    {
        // Held is the last answer of the host; a pending request does not change it.
        readonly record struct Slot(Permission Permission, bool Held, string? Name, OnlineID ID);

        static Slot Empty => new(Permission.Out, false, null, 0);

        readonly Slot[] slots = [.. Enumerable.Repeat(Empty, BruiserUtils.BlockSize)];

        /// <summary>The player id of the user's controller 0.</summary>
        public int PlayerID => playerID;

        public int TotalAllowed => slots.Length;

        /// <summary>The number of slots that the user holds, including those that it has asked to give up.</summary>
        public int TotalJoined { get; private set; }

        /// <summary>The state of a controller's slot; out for one that the user can't have.</summary>
        public Permission GetAllowed(int controller) => At(controller).Permission;

        public string? GetName(int controller) => At(controller).Name;
        public OnlineID GetID(int controller) => At(controller).ID;

        /// <summary>Changes a slot. False when it has that state already, or does not exist.</summary>
        internal bool SetAllowed(int controller, Permission value, string? name, OnlineID id)
        {
            if (!Exists(controller) || slots[controller].Permission == value) return false;
            var held = value == Permission.In || (value != Permission.Out && slots[controller].Held);
            slots[controller] = new Slot(value, held, name, id);
            TotalJoined = slots.Count(static slot => slot.Held);
            return true;
        }

        bool Exists(int controller) => controller >= 0 && controller < slots.Length;
        Slot At(int controller) => Exists(controller) ? slots[controller] : Empty;
    }
}
