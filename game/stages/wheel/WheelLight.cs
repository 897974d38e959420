/// <summary>Keeps the material of a light white, with an alpha that grows by one each second.</summary>
public sealed class WheelLight : Component
{
    static readonly Property BaseColour = "_BaseColor";

    /// <summary>Object with the light's mesh renderer.</summary>
    public GameObject? wheelLight;

    public float buttonFlashTime = MathF.PI;

    Material? lightMat;

    protected override void OnStarted() => lightMat = wheelLight.Live()?.Get<MeshRenderer>().Live()?.SharedMaterial;

    protected override void OnFrame()
    {
        buttonFlashTime += Clock.Delta;
        lightMat.Live()?.SetColour(BaseColour, new Colour(1, 1, 1, buttonFlashTime));
    }
}
