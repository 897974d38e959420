/// <summary>Lets a surface heave: it blends from each shape of its mesh into the next, round all of them but the last.</summary>
public sealed class MeatPool : Component
{
    const float Full = 100;

    public Mesh? thisMesh;
    public SkinnedRenderer? thisRenderer;

    /// <summary>Weight in a second.</summary>
    public float blendSpeed;

    public int lastBlendTarget, currentBlendTarget;
    public float currentBlendAmount, lastBlendAmount;

    protected override void OnFrame()
    {
        if (thisMesh == null || thisRenderer == null) return;
        if (currentBlendAmount >= Full)
        {
            lastBlendTarget = currentBlendTarget;
            lastBlendAmount = Full;
            currentBlendAmount = 0;
            currentBlendTarget = thisMesh.BlendShapes.Length == currentBlendTarget + 2 ? 0 : currentBlendTarget + 1;
        }
        lastBlendAmount = Math.Clamp(lastBlendAmount - blendSpeed * Clock.Delta, 0, Full);
        currentBlendAmount = Math.Clamp(currentBlendAmount + blendSpeed * Clock.Delta, 0, Full);
        thisRenderer.SetBlend(lastBlendTarget, lastBlendAmount);
        thisRenderer.SetBlend(currentBlendTarget, currentBlendAmount);
    }
}
