/// <summary>
/// Draws the stage's fog into the picture of each base camera, after opaque objects and the sky and before transparent objects.
/// </summary>
public sealed class OpaqueSurfaceFogRendererFeature : RenderFeature
{
    public const string ShaderName = "Hidden/KerfuffleZoo/OpaqueSurfaceFog";

    static readonly Property idSkyColor = "_SkyColor", idFogColor = "_FogColor", idFogLightScatterIntensity = "_FogLightScatterIntensity",
        idSkyFogMaxDepth = "_SkyFogMaxDepth", idSkyFogElevation = "_SkyFogElevation", idGroundFogMaxDepth = "_GroundFogMaxDepth",
        idGroundFogElevation = "_GroundFogElevation";

    public OpaqueSurfaceFogSettings opaqueFogSettings;
    public Shader? opaqueFogShader;

    readonly OpaqueSurfaceFogRenderPass renderPass = new("OpaqueSurfaceFog");

    public OpaqueSurfaceFogRendererFeature()
    {
        Name = renderPass.profilerTag;
        Place = URPConstants.renderPassEventOpaqueFog;
        InitializeRenderPassBlitMaterial();
    }

    /// <summary>The instance that draws the game's fog; null before the start-up has installed it.</summary>
    public static OpaqueSurfaceFogRendererFeature? Installed => All.OfType<OpaqueSurfaceFogRendererFeature>().FirstOrDefault();

    /// <summary>Replaces the engine's own haze, so that nothing is fogged twice.</summary>
    public static void Install()
    {
        All.RemoveAll(static feature => feature.Place == URPConstants.renderPassEventOpaqueFog);
        All.Add(new OpaqueSurfaceFogRendererFeature());
    }

    /// <summary>Sets a fog's values as global shader uniforms, for the fog pass and for the materials that fog themselves.</summary>
    public static void AplicarGlobales(OpaqueSurfaceFogSettings settings)
    {
        GlobalValues.SetColour(idSkyColor, settings.skyColor);
        GlobalValues.SetColour(idFogColor, settings.fogColor);
        GlobalValues.SetFloat(idFogLightScatterIntensity, settings.fogLightScatterIntensity);
        GlobalValues.SetFloat(idSkyFogMaxDepth, settings.skyFogMaxDepth);
        GlobalValues.SetFloat(idSkyFogElevation, settings.skyFogElevation);
        GlobalValues.SetFloat(idGroundFogMaxDepth, settings.groundFogMaxDepth);
        GlobalValues.SetFloat(idGroundFogElevation, settings.groundFogElevation);
    }

    public void UpdateSettings(OpaqueSurfaceFogSettings settings)
    {
        opaqueFogSettings = settings;
        AplicarGlobales(settings);
    }

    public override void Draw(CameraPicture picture)
    {
        InitializeRenderPassBlitMaterial();
        renderPass.Source = picture;
        renderPass.Execute();
    }

    void InitializeRenderPassBlitMaterial()
    {
        if (opaqueFogShader == null) opaqueFogShader = Shader.Find(ShaderName);
        if (opaqueFogShader == null) Log.Error($"Could not find Shader \"{ShaderName}\" for OpaqueSurfaceFog Render Feature.");
        else if (renderPass.blitMaterial == null) renderPass.blitMaterial = new Material(opaqueFogShader) { Name = "OpaqueSurfaceFog" };
    }

    /// <summary>The settings of a fog: haze that thickens with distance and thins with height, and ground fog below an elevation.</summary>
    public record struct OpaqueSurfaceFogSettings
    {
        public Colour skyColor, fogColor;
        public float fogLightScatterIntensity, skyFogMaxDepth, skyFogElevation, groundFogMaxDepth, groundFogElevation;
    }

    /// <summary>The render pass that draws the fog over a camera's picture.</summary>
    public sealed class OpaqueSurfaceFogRenderPass(string tag)
    {
        static readonly Property idViewDirBL = "_ViewDirBL", idViewDirBR = "_ViewDirBR", idViewDirTL = "_ViewDirTL", idViewDirTR = "_ViewDirTR";

        public readonly string profilerTag = tag;
        public Material? blitMaterial;

        public CameraPicture? Source { get; set; }

        public void Execute()
        {
            if (blitMaterial == null || Source is null) return;
            GlobalValues.SetVector(idViewDirBL, new Vector4(Source.CornerRay(0), 0));
            GlobalValues.SetVector(idViewDirBR, new Vector4(Source.CornerRay(1), 0));
            GlobalValues.SetVector(idViewDirTL, new Vector4(Source.CornerRay(2), 0));
            GlobalValues.SetVector(idViewDirTR, new Vector4(Source.CornerRay(3), 0));
            Source.Draw(blitMaterial);
        }
    }
}
