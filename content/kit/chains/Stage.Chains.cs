namespace KZ.Content;

/// <summary>Chains that carry parts of a stage.</summary>
public sealed partial class Stage
{
    /// <summary>Hangs a body from another by a straight chain that no load breaks. Its path must be clear of other colliders.</summary>
    /// <param name="linkMass">Kilograms. Links lighter than a twentieth of the load let the chain stretch.</param>
    /// <param name="wear">
    /// Gives a link, counted from the top, the component that damages it. Returns a function for the share of its health that is left.
    /// </param>
    public Chain Chain(CableEnd top, CableEnd bottom, int count, float linkMass, Strand strand, Func<Piece, int, Func<float>> wear)
    {
        var step = (bottom.Place - top.Place) / count;
        var above = top.Body;
        var end = Vector3.UnitY * step.Length() / 2;
        List<Chain.Link> links = [];
        List<Joint> ties = [];
        for (var i = 0; i < count; i++)
        {
            var link = Rod("Link", top.Place + step * (i + 1), top.Place + step * i, strand.Radius, strand.Stuff).Unseen()
                .BallJointed(end, mass: linkMass);
            link.Joint!.Connected = above;
            link.Interactable.damageModifier = InteractableObject.Damage.Ignore;
            above = link.Body;
            above.InertiaScale = new Vector3(10);
            above.Drag = 0.5f;
            above.SpinDrag = 2;
            ties.Add(link.Joint);
            links.Add(new(above, end, -end, wear(link, i)));
            if (i < count - 1) continue;
            ties.Add(link.BallJointed(-end).Joint!);
            ties[^1].Connected = bottom.Body;
        }

        var chain = Content.Chain.Of([.. links], [.. ties], strand);
        chain.Deck = bottom.Body;
        return chain;
    }
}
