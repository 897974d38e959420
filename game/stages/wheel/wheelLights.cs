/// <summary>Running lights: scrolls a texture of 8 by 8 cells, in which each column is a pattern, and each row a bulb.</summary>
public sealed class wheelLights : Component
{
    const float Count = 0.1f, Cell = 0.125f, HueStep = 0.1f;
    static readonly Property Emission = "_EmissionColor", Map = "_BaseMap";

    /// <summary>Seconds between two ticks.</summary>
    public float tick = 0.1f;

    /// <summary>Length of each cycle's step. A tick counts 0.1.</summary>
    public float lightsCycleStep = 1, patternCycleStep = 1, colourCycleStep = 1;

    /// <summary>Whether the hue cycles, at full saturation and brightness.</summary>
    public bool colourCycle;

    public Colour colour;
    public float emission;
    public Material? targetMaterial;

    /// <summary>Current hue, from 0 to 1.</summary>
    public float colourStep;

    float currentLightsCycleStep, currentPatternCycleStep, currentColourCycleStep, offsetX, offsetY;
    bool directionFlip, updateMaterial;

    /// <summary>The colour times the emission, for other things to match.</summary>
    public Colour tmpColour { get; private set; }

    public void Tick()
    {
        CyclePattern();
        CycleLights();
        CycleColour();
        if (!updateMaterial || targetMaterial == null) return;

        if (colourCycle) colour = Colour.FromHsv(colourStep, 1, 1);
        tmpColour = colour * emission;
        updateMaterial = false;
        targetMaterial.SetColour(Emission, colour);
        targetMaterial.SetTextureOffset(Map, new Vector2(offsetX, offsetY));
    }

    /// <summary>Moves on to the next pattern. After the last one the lights run in the opposite direction.</summary>
    public void CyclePattern()
    {
        if (!IsDue(ref currentPatternCycleStep, patternCycleStep)) return;
        offsetX += Cell;
        if (offsetX >= 1) (offsetX, directionFlip) = (0, !directionFlip);
    }

    public void CycleLights()
    {
        if (!IsDue(ref currentLightsCycleStep, lightsCycleStep)) return;
        if (directionFlip) offsetY = offsetY + Cell >= 1 ? 0 : offsetY + Cell;
        else offsetY = offsetY - Cell <= 0 ? 1 : offsetY - Cell;
    }

    public void CycleColour()
    {
        if (IsDue(ref currentColourCycleStep, colourCycleStep)) colourStep = colourStep + HueStep >= 1 ? 0 : colourStep + HueStep;
    }

    protected override void OnStarted()
    {
        colour = Colour.FromHsv(colourStep, 1, 1) * emission;
        targetMaterial.Live()?.SetTextureOffset(Map, Vector2.Zero);
        targetMaterial.Live()?.SetColour(Emission, colour);
        Repeat(Tick, 0, tick);
    }

    bool IsDue(ref float counter, float step)
    {
        counter += Count;
        if (counter < step) return false;
        counter = 0;
        updateMaterial = true;
        return true;
    }
}
