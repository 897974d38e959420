namespace Toybox;

/// <summary>
/// Finds controls by paths that fit any device: "&lt;Gamepad&gt;/leftStick/left", "&lt;Touchscreen&gt;/touch*/press", "*/{Submit}".
/// </summary>
static class ControlPath
{
    /// <summary>Adds the controls of a device that match a path. Unknown kinds and names match none.</summary>
    public static void Find(InputDevice device, string path, List<InputControl> into)
    {
        var slash = path.IndexOf('/');
        if (slash < 0 || !IsOn(device, path[..slash])) return;
        var local = path[(slash + 1)..];
        if (local.StartsWith('{'))
        {
            into.AddRange(device.Controls.Where(control => control.Usage is { } usage && local == $"{{{usage}}}"));
            return;
        }
        if (local.IndexOf('*') is var star and >= 0)
        {
            var (before, after) = (local[..star], local[(star + 1)..]);
            into.AddRange(device.Controls.Where(control => control.LocalPath is var name
                && name.Length >= before.Length + after.Length
                && name.StartsWith(before, StringComparison.Ordinal)
                && name.EndsWith(after, StringComparison.Ordinal)
                && !name[before.Length..^after.Length].Contains('/')));
            return;
        }
        if (device.Find(local) is { } found) into.Add(found);
    }

    /// <summary>Whether a device is of the kind "&lt;Gamepad&gt;"; "*" is every kind.</summary>
    public static bool IsOn(InputDevice device, string kind) =>
        kind == "*" || (kind.Length > 2 && kind[0] == '<' && kind[^1] == '>' && device.Is(kind[1..^1]));

    /// <summary>The path of a control on every device of its kind.</summary>
    public static string General(InputControl control)
    {
        var kind = control.Device.GetType();
        while (!kind.BaseType!.IsAbstract) kind = kind.BaseType;
        return $"<{kind.Name}>/{control.LocalPath}";
    }
}
