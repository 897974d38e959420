namespace Voriz;

/// <summary>A driver without a will: whoever holds it writes its flags and directions.</summary>
public sealed class ControlHandeler_Animated(Actor actor) : ControlHandeler(actor);
