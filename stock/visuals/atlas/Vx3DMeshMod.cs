/// <summary>Settings by which a mesh-atlas tool changes an object's mesh; the game only carries them.</summary>
public abstract class Vx3DMeshMod : Component
{
    public Mesh? meshClone;

    /// <summary>
    /// Both hooks have empty bodies, so a subclass overrides only what it needs; the settings below
    /// override neither.
    /// </summary>
    public virtual void OnEventSyncStarted(Vx3DReference reference) { }
    public virtual void OnEventSyncComplete(Vx3DReference reference, bool isBuild) { }
}

public sealed class Vx3DForceFieldSettings : Vx3DMeshMod
{
    public Colour Border, Middle;
    public float TopBeamIntensity, BottomBeamIntensity, ForceFieldActive;
}

public sealed class Vx3DMSHologramSettings : Vx3DMeshMod
{
    public Colour color;
    /// <summary>
    /// Separate from the alpha that color itself carries; nothing here joins the two.
    /// </summary>
    public float Alpha = 0.8f;
}

public sealed class Vx3DUV2Colorer : Vx3DMeshMod
{
    public Vector2 uv2;
    /// <summary>
    /// Plain data: setting clamp01 does not change uv2 here.
    /// </summary>
    public bool additive, clamp01;
}

public sealed class Vx3DUV2Scalar : Vx3DMeshMod
{
    /// <summary>
    /// Starts at one on both axes, because a Vector2 without an initialiser would be zero.
    /// </summary>
    public Vector2 tiling = Vector2.One;
}

public sealed class Vx3DVertexColorer : Vx3DMeshMod
{
    public Colour color;
    public bool additive, clamp01;
}

public sealed class Vx3DWaterSettings : Vx3DMeshMod
{
    public float speedX = 0.65f, speedY = 0.5f, fresnelIntensity = 0.68f, rippleIntensity = 0.65f, alpha = 1;
}
