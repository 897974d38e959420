using System.Text.Json;

namespace Toybox;

/// <summary>The input actions of one player in maps, with their bindings. A set without a user listens to every device.</summary>
public class ActionSet : IDisposable
{
    static readonly List<ActionSet> ownerless = [];

    readonly ActionMap[] maps;
    InputUser? user;
    IReadOnlyList<InputDevice>? devices;
    string? mask;

    /// <summary>Makes a set from its JSON text; an invalid text throws.</summary>
    public ActionSet(string text)
    {
        var set = Json.Read<ActionSetText>(text) ?? throw new FormatException("There is no action set in the text.");
        Name = set.name;
        Schemes = set.schemes;
        maps = [.. set.maps.Select(map => new ActionMap(this, map))];
        ownerless.Add(this);
        ListenAgain();
    }

    public string Name { get; }
    public IReadOnlyList<ControlScheme> Schemes { get; }
    public IReadOnlyList<ActionMap> Maps => maps;
    public IEnumerable<InputAction> Actions => maps.SelectMany(static map => map.Actions);
    public IEnumerable<InputBinding> Bindings => maps.SelectMany(static map => map.Bindings);

    /// <summary>The group whose bindings apply; null for all.</summary>
    public string? BindingMask
    {
        get => mask;
        set
        {
            mask = value;
            ListenAgain();
        }
    }

    /// <summary>The devices to which a set without a user listens; null for all.</summary>
    public IReadOnlyList<InputDevice>? Devices
    {
        get => devices;
        set
        {
            devices = value;
            ListenAgain();
        }
    }

    /// <summary>The devices to which the set listens now.</summary>
    internal InputDevice[] ActiveDevices => [.. user?.Devices ?? devices?.Where(static device => device.Present) ?? InputDevices.All];

    public void Enable()
    {
        foreach (var map in maps) map.Enable();
    }

    /// <summary>Disables all actions; those that are held end.</summary>
    public void Disable()
    {
        foreach (var map in maps) map.Disable();
    }

    public ActionMap? FindMap(string name) => Array.Find(maps, map => map.Name == name);

    /// <summary>Finds an action by name, by "Map/Action" or by its GUID; null when it is missing, unless that should throw.</summary>
    public InputAction? FindAction(string nameOrId, bool throwIfNotFound = false)
    {
        InputAction? found = null;
        if (Guid.TryParse(nameOrId, out var id)) found = Actions.FirstOrDefault(action => action.Id == id);
        else if (nameOrId.IndexOf('/') is var slash and >= 0) found = FindMap(nameOrId[..slash])?.Find(nameOrId[(slash + 1)..]);
        else found = Actions.FirstOrDefault(action => action.Name == nameOrId);
        return found is null && throwIfNotFound
            ? throw new ArgumentException($"There is no action \"{nameOrId}\" in \"{Name}\".", nameof(nameOrId))
            : found;
    }

    /// <summary>The index of the first binding of a group in its action's list, or -1.</summary>
    public int FindBinding(string group, out InputAction? action)
    {
        action = Actions.FirstOrDefault(action => action.FindBinding(group) >= 0);
        return action is null ? -1 : action.FindBinding(group);
    }

    /// <summary>The player's own bindings (overrides) as JSON.</summary>
    public string SaveOverrides() => Json.Write(new OverridesText([.. Bindings
        .Where(static binding => binding.OverridePath is not null)
        .Select(static binding => new OverridesText.BindingText(binding.Action.ToString(), binding.Id.ToString(), binding.OverridePath))]));

    /// <summary>Loads the player's own bindings. Unknown ones are skipped; an invalid text throws and changes nothing.</summary>
    public void LoadOverrides(string text, bool removeOthers = true)
    {
        if (Json.Read<OverridesText>(text)?.bindings is not { } stored) throw new JsonException("There are no bindings in the text.");
        var paths = stored.Where(static binding => binding?.path is not null)
            .ToLookup(static binding => Guid.TryParse(binding.id, out var id) ? id : Guid.Empty, static binding => binding.path);
        foreach (var binding in Bindings.ToArray())
        {
            if (paths[binding.Id].LastOrDefault() is { } path) binding.Override(path);
            else if (removeOthers) binding.Override(null);
        }
    }

    /// <summary>Removes all of the player's own bindings.</summary>
    public void RemoveOverrides()
    {
        foreach (var binding in Bindings) binding.Override(null);
    }

    /// <summary>Ends the set: it no longer listens to any device.</summary>
    public void Dispose()
    {
        Disable();
        ownerless.Remove(this);
        foreach (var device in InputDevices.All.ToArray()) Detach(device);
        GC.SuppressFinalize(this);
    }

    /// <summary>Makes the set listen to the devices of a user only; null ends that.</summary>
    internal void GiveTo(InputUser? owner)
    {
        user = owner;
        if (owner is null) ownerless.Add(this);
        else ownerless.Remove(this);
        ListenAgain();
    }

    internal void Attach(InputDevice device)
    {
        var found = new List<BoundControl>();
        foreach (var binding in Bindings) binding.Attach(device, found);
        device.Listeners = [.. device.Listeners, .. found];
    }

    internal void Detach(InputDevice device) => Forget(device, control => control.Binding.Action.Map.Set == this);

    /// <summary>Finds the controls of a binding again, after its path has changed.</summary>
    internal void Renew(InputBinding binding)
    {
        foreach (var device in ActiveDevices)
        {
            Forget(device, control => control.Binding == binding);
            var found = new List<BoundControl>();
            binding.Attach(device, found);
            device.Listeners = [.. device.Listeners, .. found];
        }
    }

    /// <summary>Called when a device was added: the sets without a user listen to it too.</summary>
    internal static void OnDeviceAdded(InputDevice device)
    {
        foreach (var set in ownerless)
            if (set.devices is null || set.devices.Contains(device)) set.Attach(device);
    }

    /// <summary>Called when a device was removed.</summary>
    internal static void OnDeviceRemoved(InputDevice device) => Forget(device, static _ => true);

    internal static void Reset() => ownerless.Clear();

    static void Forget(InputDevice device, Predicate<BoundControl> which)
    {
        var gone = Array.FindAll(device.Listeners, which);
        if (gone.Length == 0) return;
        device.Listeners = Array.FindAll(device.Listeners, control => !which(control));
        foreach (var control in gone) control.Binding.Detach(control);
        foreach (var control in gone) control.Binding.Taps?.Cancel();
        foreach (var control in gone) control.Binding.Action.Follow();
    }

    void ListenAgain()
    {
        foreach (var device in InputDevices.All.ToArray()) Detach(device);
        foreach (var device in ActiveDevices) Attach(device);
    }
}

/// <summary>A way to play, such as with a pad or with keys, and the group of bindings that belongs to it.</summary>
public sealed record ControlScheme(string Name, string Group);
