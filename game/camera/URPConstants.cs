/// <summary>Shader properties and render pass orders that the whole game shares.</summary>
public static class URPConstants
{
    [KeptOnReset("a property's id never changes")]
    public static readonly Property idShaderBaseColor = "_BaseColor";

    public const int renderPassEventGBuffer = 440, renderPassEventSSR = 441, renderPassEventOpaqueFog = 442;
}
