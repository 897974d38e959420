/*
 * Lists the supports when a round begins and reports the joke on a step that finds one of them
 * with Roto set.
 */
using KZ.Content;
using KZ.Stages.Summit;

namespace KZ.Tour;

/// <summary>The joke of the cable cars: an arm breaks.</summary>
sealed class SummitSupports() : StageCount(Summit.Key, "a support breaks")
{
    List<TelefericoSoporte> supports = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        supports = Find.All<TelefericoSoporte>();
    }

    public override void Step(Line line)
    {
        if (supports.Exists(static support => support.Roto)) Happened();
    }
}
