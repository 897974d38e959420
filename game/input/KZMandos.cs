using System.Text.RegularExpressions;

namespace KZ.Input;

/// <summary>Registers the layout of an older controller on phones, whose triggers arrive on other axes than usual.</summary>
public static class KZMandos
{
    const int VendorSony = 1356, ProductoDualShock3 = 616;

    public static void Iniciar() =>
        PadLayout.Register(new PadLayout("KZDualShock3Android", "Classic controller", LeftTrigger: 17, RightTrigger: 18), Matches);

    // Copies of the controller report other ids or none, so the product's name counts too.
    static bool Matches(DeviceDescription pad) => pad is { Interface: "Android", Class: "AndroidGameController" }
        && (Json.TryRead<Ids>(pad.Capabilities, out var ids) && ids is { vendorId: VendorSony, productId: ProductoDualShock3 }
            || Regex.IsMatch(pad.Product, "PLAYSTATION.*3"));

    sealed record Ids(int vendorId = 0, int productId = 0);
}
