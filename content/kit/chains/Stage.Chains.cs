namespace KZ.Content;

/// <summary>Chains that carry the ground.</summary>
public sealed partial class Stage
{
    /// <summary>Hangs a body from another by a straight chain that no load breaks. It must pass through no other collider.</summary>
    /// <param name="linkMass">A twentieth of the load or more, or it stretches.</param>
    /// <param name="wear">Gives a link, counted from the top, what cuts it; that answers with the share of its health that is left.</param>
    public Chain Chain(CableEnd top, CableEnd bottom, int count, float linkMass, Strand strand, Func<Piece, int, Func<float>> wear)
    {
        var (step, above) = ((bottom.Place - top.Place) / count, top.Body);
        var end = Vector3.UnitY * step.Length() / 2;
        List<Chain.Link> links = [];
        List<Joint> ties = [];
        for (var i = 0; i < count; i++)
        {
            var link = Rod("Link", top.Place + step * (i + 1), top.Place + step * i, strand.Radius, strand.Stuff).Unseen()
                .BallJointed(end, mass: linkMass);
            (link.Joint!.Connected, link.Interactable.damageModifier) = (above, InteractableObject.Damage.Ignore);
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
