/*
 * Registers the key "Wheel" twice in one of four tables and expects no complaint the first time
 * and, the second time, a single one that quotes the key.
 */
using KZ.Content;

namespace Tests.content;

public class KeyTests : EngineTest
{
    [Theory]
    [InlineData("scene")]
    [InlineData("asset")]
    [InlineData("built-in")]
    [InlineData("made")]
    public void A_key_registered_twice_is_an_error_that_names_it(string table)
    {
        Enter(static () => Material.Lit(Colour.White, "First"));
        Assert.Empty(Complaints);

        Enter(static () => Material.Lit(Colour.White, "Second"));
        Assert.Contains("\"Wheel\"", Assert.Single(Complaints));

        // Sends the builder to the table under test; "made" has no check of its own and lands in
        // the last branch.
        void Enter(Func<Material> build)
        {
            if (table == "scene") Scenes.Register("Wheel", () => build());
            else if (table == "asset") Assets.Register("Wheel", build);
            else if (table == "built-in") BuiltIn.Register("Wheel", build);
            else SharedAssets.GetOrAdd("Wheel", build);
        }
    }
}
