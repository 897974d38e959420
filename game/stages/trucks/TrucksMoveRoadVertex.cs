/// <summary>Animates the height of the ground waves in the road's materials.</summary>
public sealed class TrucksMoveRoadVertex : Component
{
    static readonly Property Swell = "_Postion";

    public Material[] RoadMaterials = [];
    public float WobbleScale = 3, WobbleSpeed = 0.25f;

    float currentWobble;

    protected override void OnFrame()
    {
        currentWobble = WobbleScale * (float)Math.Sin(Clock.Now * WobbleSpeed);
        foreach (var material in RoadMaterials) material.SetVector(Swell, new Vector4(0, currentWobble, 0, 0));
    }
}
