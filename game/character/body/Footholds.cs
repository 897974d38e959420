namespace Voriz;

/// <summary>Decides which objects can bear a bruiser, under its feet and in its hands.</summary>
public static class Footholds
{
    /// <summary>The mass from which a loose body, such as a boat, counts as ground.</summary>
    const float Heavy = 500;

    /// <summary>The least mass of a loose thing from which a bruiser can hang or push itself off.</summary>
    const float TreparMasaApoyo = 150;

    /// <summary>Whether a bruiser can step or pull itself up onto a body.</summary>
    /// <param name="body">Null for fixed ground.</param>
    public static bool IsFirm(Body? body) => body == null || body.Kinematic || body.Mass >= Heavy;

    /// <summary>Whether a hand holds something that does not give way.</summary>
    public static bool HoldsFirm(GrabSlot hand) => hand.Holds && IsFirm(hand.Rigidbody);

    /// <summary>Whether the bruiser can push itself off from what a hand holds. An empty hand doesn't prevent that.</summary>
    public static bool TreparEsApoyo(GrabSlot hand) => !hand.Holds || IsFirm(hand.Rigidbody) ||
        (hand.Rigidbody!.Mass >= TreparMasaApoyo && hand.Rigidbody.GetInParents<Actor>(inactive: true) == null);

    /// <summary>Whether a hand holds something from which the bruiser can hang, also through a chain of this many others.</summary>
    public static bool CanHangFrom(GrabSlot hand, int others = 3)
    {
        if (!hand.Holds) return false;
        if (hand.Interactable?.actor.Live() is not { } held) return !IsCarried(hand.Rigidbody);
        var body = held.bodyHandeler;
        return others > 0 && (body.TouchesGround || body.CanHang(others - 1));
    }

    /// <summary>Whether a body is loose, too light to hang from, and held by nothing but hands.</summary>
    static bool IsCarried(Body? held)
    {
        if (held == null || held.Kinematic || held.Frozen != FrozenAxes.None || held.Mass >= TreparMasaApoyo) return false;
        foreach (var joint in held.TiedBy)
            if (joint.GetInParents<Actor>() == null) return false;
        return true;
    }
}
