/// <summary>
/// Screen-space reflections of opaque objects in smooth surfaces. The game keeps them switched off, and then they use no memory.
/// </summary>
public sealed partial class ScreenSpaceReflections : RenderFeature
{
    public const string FeatureName = "SSR", BlueNoiseKey = "Reflections/BlueNoise256";

    public enum ScreenSpaceReflectionPreset { Lower, Low, Medium, High, Higher, Ultra, Overkill, Custom }

    /// <summary>The resolution: half, one or two times the power of two that is nearest to the picture's shorter side.</summary>
    public enum ScreenSpaceReflectionResolution { Downsampled, FullSize, Supersampled }

    public ScreenSpaceReflectionPreset preset = ScreenSpaceReflectionPreset.Medium;

    /// <summary>
    /// The iterations for each ray. This and the next two settings apply only with <see cref="ScreenSpaceReflectionPreset.Custom"/>.
    /// </summary>
    public int maximumIterationCount = 16;
    public ScreenSpaceReflectionResolution resolution;
    public float thickness = 8;

    /// <summary>The length of the longest ray, in metres.</summary>
    public float maximumMarchDistance = 100;

    /// <summary>The fading of reflections towards the longest ray and towards the edges of the picture, from 0 to 1.</summary>
    public float distanceFade = 0.5f, vignette = 0.5f;

    /// <summary>The noise texture; by default the content's, loaded at the first drawing.</summary>
    public Texture? blueNoise256;
    public Material? ScreenSpaceReflectionsMaterial, GaussianDownsample;

    readonly RenderGBuffer m_RenderGBufferPass = new();
    RenderReflections? m_RenderReflectionsPass;

    public ScreenSpaceReflections()
    {
        Name = FeatureName;
        Place = URPConstants.renderPassEventGBuffer;
        Active = false;
    }

    public RenderReflections.QualitySettings Quality => preset == ScreenSpaceReflectionPreset.Custom
        ? new(maximumIterationCount, thickness, resolution)
        : RenderReflections.QualityPresets[(int)preset];

    public static void Install() => All.Add(new ScreenSpaceReflections());

    public override void Draw(CameraPicture picture)
    {
        // Only the window has reflections. Cameras with a texture as target are previews, and would overwrite the history.
        if (picture.Camera.Target != null) return;
        m_RenderReflectionsPass ??= new RenderReflections(
            ScreenSpaceReflectionsMaterial = ScreenSpaceReflectionsMaterial.Live() ?? Material.Make("Hidden/KerfuffleZoo/Reflections")!,
            GaussianDownsample = GaussianDownsample.Live() ?? Material.Make("Hidden/KerfuffleZoo/KMain")!,
            blueNoise256 = blueNoise256.Live() ?? BuiltIn.Get<Texture>(BlueNoiseKey));
        m_RenderGBufferPass.Execute(picture);
        m_RenderReflectionsPass.Setup(picture, Quality, maximumMarchDistance, vignette, distanceFade);
        m_RenderReflectionsPass.Execute();
    }

    protected override void OnSwitchedOff()
    {
        m_RenderGBufferPass.Release();
        m_RenderReflectionsPass?.Release();
    }

    /// <summary>The render pass that draws opaque objects once more, for their normals and smoothness.</summary>
    public sealed class RenderGBuffer
    {
        [KeptOnReset("a property's id never changes")]
        static readonly Property[] Published =
            ["_CameraGBufferTexture0", "_CameraGBufferTexture1", "_CameraGBufferTexture2", "_CameraReflectionsTexture"];

        readonly RenderTarget?[] m_GBufferHandles = new RenderTarget[Published.Length];

        public void Execute(CameraPicture picture)
        {
            for (var i = 0; i < Published.Length; i++)
            {
                var target = RenderReflections.CheckRT(ref m_GBufferHandles[i], picture.Width, picture.Height, smooth: false);
                GlobalValues.SetTexture(Published[i], target);
            }
            picture.DrawGBuffer(m_GBufferHandles!);
        }

        public void Release()
        {
            foreach (var target in m_GBufferHandles) target.Live()?.Destroy();
        }
    }
}
