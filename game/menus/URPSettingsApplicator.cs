/// <summary>Holds the graphics settings of its camera; there are none to apply yet.</summary>
public sealed class URPSettingsApplicator : Component
{
    public object? GraphicsSettings { get; set; }
}
