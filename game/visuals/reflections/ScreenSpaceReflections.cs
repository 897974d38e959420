/// <summary>Mirrors the opaque picture in smooth surfaces. The game keeps it switched off, and then it owns nothing.</summary>
public sealed partial class ScreenSpaceReflections : RenderFeature
{
    public const string FeatureName = "SSR", BlueNoiseKey = "Reflections/BlueNoise256";

    public enum ScreenSpaceReflectionPreset { Lower, Low, Medium, High, Higher, Ultra, Overkill, Custom }

    /// <summary>Half, once or twice the power of two that is nearest to the picture's shorter side.</summary>
    public enum ScreenSpaceReflectionResolution { Downsampled, FullSize, Supersampled }

    public ScreenSpaceReflectionPreset preset = ScreenSpaceReflectionPreset.Medium;

    /// <summary>These three count with the preset <see cref="ScreenSpaceReflectionPreset.Custom"/>.</summary>
    public int maximumIterationCount = 16;
    public ScreenSpaceReflectionResolution resolution;
    public float thickness = 8;

    /// <summary>The longest ray in metres.</summary>
    public float maximumMarchDistance = 100;

    /// <summary>How reflections fade towards the longest ray, and towards the edges of the picture; from 0 to 1.</summary>
    public float distanceFade = 0.5f, vignette = 0.5f;

    /// <summary>Taken from the content at the first drawing, unless set.</summary>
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
        // The history is that of the window; a camera that draws into a texture is a preview.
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

    /// <summary>Draws the opaque things once more, for their normals and smoothness.</summary>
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
