namespace KZ.Content;

/// <summary>
/// A visible beam of light: the dust that a lamp lights. It is a cone along a piece's y, strongest at its foot and gone at its end.
/// </summary>
static class LightCone
{
    /// <param name="light">The colour; its alpha is the density of the dust.</param>
    public static MeshRenderer Add(Piece lamp, float foot, float end, float length, Colour light) => lamp.Add<MeshRenderer>(dust =>
    {
        var cone = MeshKit.Lathe([new(foot, 0), new(end, length)], Math.Clamp((int)(end * 16), 14, 32));
        cone.Coordinates = Array.ConvertAll(cone.Positions, at => new Vector2(0, at.Y / length));
        dust.Mesh = cone;
        dust.CastsShadows = false;
        dust.SharedMaterial = Material.Make("Unlit/VolumeLight");
        dust.SharedMaterial!.SetColour("_BaseColor", light);
    });
}
