/*
 * Checks three independent helpers for enemies: the dealing order of PresetDeck, an extra piece of
 * navigation mesh that comes and goes with its component, and the difficulty curve of a profile.
 */
using KZ.Core;
using KZ.Game;
using Voriz;

namespace Tests.game.ai;

/// <summary>The small things that stages fit their enemies with.</summary>
public sealed class EnemyKitTests : EngineTest
{
    [Fact]
    public void A_deck_of_presets_deals_each_once_before_any_comes_again()
    {
        var deck = new PresetDeck("a", "b", "c");
        var rounds = Enumerable.Range(0, 30).Select(_ => deck.Draw()).Chunk(3).ToList();
        Assert.All(rounds, static round => Assert.Equal(["a", "b", "c"], round.Order()));
        // At least two of the ten rounds must differ in order, so the deck cannot just repeat one
        // sequence.
        Assert.True(rounds.DistinctBy(string.Concat<string>).Count() > 1);
    }

    [Fact]
    public void An_extra_piece_of_mesh_lies_at_its_object_while_that_is_enabled()
    {
        var place = new Vector3(10, 2, 0);
        // The box is given around the origin, so finding it within 0.2 of the place proves that it
        // was moved to its object.
        var piece = new GameObject("Piece") { Transform = { Position = place } }.Add<KZNavMeshAdicional>(static made =>
            made.datos = new(static () => new NavMeshData([NavSource.Box(default, new(4, 0.2f, 4))], new Bounds(default, new Vector3(5)))));
        foreach (var enabled in (bool[])[true, false, true])
        {
            piece.Enabled = enabled;
            Assert.Equal(enabled, NavMesh.NearestPoint(place, 0.2f, out _));
        }
    }

    /// <summary>
    /// The curve runs from 2 to 10. One player gives 1/8, so 2 + 8/8 = 3; sixteen give 2, held at
    /// the upper end; a modifier of -1 gives -0.5, held at the lower end.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 3)]
    [InlineData(16, 1, 10)]
    [InlineData(4, -1, 2)]
    public void A_profile_is_read_at_an_eighth_for_each_player(int players, float modifier, float expected) =>
        Assert.Equal(expected, new AIProfile.DifficultyCurve(2, 10).GetValue(AIProfile.CalcuateDifficulty(players, modifier)), 1e-4f);
}
