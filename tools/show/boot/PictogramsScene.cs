/*
 * Lays the loading screen's pictograms out in a grid on one canvas, straight from its data, so a
 * new entry there appears here by itself.
 */
using KZ.Core.Loading;
using KZ.UI;

namespace KZ.Show;

/// <summary>All pictograms without captions: each should tell its move by itself.</summary>
public sealed class PictogramsScene : ShowScene
{
    public override string Name => "pictograms";
    public override string Shows => "the pictograms of the tips, without captions";

    public override void Build()
    {
        Look(Vector3.Zero, Vector3.UnitZ, 30);
        var canvas = MenuKit.Canvas("Pictograms", SortingOrders.Menus);
        MenuKit.Area("Backdrop", canvas).GameObject.Add<Image>().Colour = HouseStyle.Well;
        foreach (var (i, entry) in KZPantallaCargaClasica.Datos!.pictogramas.Index())
            KZPantallaCargaClasica.Hijo<Image>(canvas, entry.nombre, (i % 6 - 2.5f) * 315, (1 - i / 6) * 340, 300, 300).Texture = entry.textura;
    }
}
