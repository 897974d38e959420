using KZ.Visual;
using KZ.Zombis;

namespace KZ.Content;

/// <summary>Registers the materials and meshes of special skins and of a bruiser's stuffing. Each is built when it is first worn.</summary>
static class SkinsContent
{
    public static void Register()
    {
        BuiltIn.Register(KZMaterialesEspeciales.MetalCube, ToyRoom.Build);
        BuiltIn.Register(KZEsqueletoSkin.Recurso, static () => new Template("KZEsqueleto", ToyBones.Model));
        BuiltIn.Register(KZEsqueletoAjustes.Recurso, ToyBones.Fit);
        foreach (var (part, bone) in ToyBones.InSlime()) BuiltIn.Register(KZMaterialesEspeciales.SlimeBones + part, bone);
        BuiltIn.Register(KZTrozo.Lining, static () => KZMaterialesEspeciales.CrearDeShader("KZForro", "KZ Forro"));
    }
}
