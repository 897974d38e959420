/// <summary>Animates a heaving surface by blending from one shape of its mesh into the next, in a loop that leaves out the last.</summary>
public sealed class MeatPool : Component
{
    const float Full = 100;

    public Mesh? thisMesh;
    public SkinnedRenderer? thisRenderer;

    /// <summary>Change of the blend weight in a second.</summary>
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
