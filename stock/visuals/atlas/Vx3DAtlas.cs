/// <summary>The settings from which a mesh-atlas tool makes one atlas.</summary>
public sealed class Vx3DAtlas : Asset
{
    [Flags]
    public enum MeshAttribute { Normals = 1, Tangents = 2, Colors = 4, TexCoords = 8, TexCoord2s = 16 }

    public const string kAtlasDataFolderName = "AtlasData", kAtlasTexturesFolderName = "AtlasTextures";

    public bool ForceVx3DRefNotToSync, lightmapBatch = true;
    public int renderQueueStatic = -1, renderQueueDynamic = -1;
    public MeshAttribute meshAttributes = (MeshAttribute)31;
    public List<AdditionalTexture> additionalTextures = [];
    public Vx3DAtlas? targetMergeAtlas;

    public sealed record AdditionalTexture(string shaderProperty, Texture? texture);

    /// <summary>The textures of one surface; two groups with the same albedo are equal.</summary>
    public sealed class TextureGroup
    {
        public Texture? albedo, specularSmoothness, emissive, normal, mask;
        public Colour vertexColour, specularColor;

        public override bool Equals(object? other) => other is TextureGroup group && ReferenceEquals(albedo, group.albedo);
        public override int GetHashCode() => HashCode.Combine(albedo);
    }
}
