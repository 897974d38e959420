#pragma warning disable IDE1006 // The members are named as in the text.

namespace Toybox;

/// <summary>An action set in its JSON form. Each map has one list with the bindings of all its actions.</summary>
sealed record ActionSetText(string name, ControlScheme[] schemes, ActionSetText.MapText[] maps)
{
    public sealed record MapText(string name, Guid id, ActionText[] actions, BindingText[] bindings);

    public sealed record ActionText(string name, Guid id, string type, string interactions = "");

    /// <summary>A part follows its composite and has a name such as "left".</summary>
    public sealed record BindingText(Guid id, string action, string path = "", string groups = "", string name = "", string composite = "",
        bool part = false, string processors = "");
}

/// <summary>A player's own bindings in their stored form.</summary>
sealed record OverridesText(OverridesText.BindingText[] bindings)
{
    public sealed record BindingText(string action, string id, string? path, string interactions = "", string processors = "");
}
