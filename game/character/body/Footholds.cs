namespace Voriz;

/// <summary>What can bear a bruiser: under its feet, and in its hands.</summary>
public static class Footholds
{
    /// <summary>Kilograms from which a loose body is as good as ground: a boat, a floe.</summary>
    const float Heavy = 500;

    /// <summary>The lightest loose thing that one can hang on, or push off from.</summary>
    const float TreparMasaApoyo = 150;

    /// <summary>Whether something can be stepped up on and pulled over.</summary>
    /// <param name="body">Null for fixed ground.</param>
    public static bool IsFirm(Body? body) => body == null || body.Kinematic || body.Mass >= Heavy;

    /// <summary>Whether a hand holds on to something that does not give way.</summary>
    public static bool HoldsFirm(GrabSlot hand) => hand.Holds && IsFirm(hand.Rigidbody);

    /// <summary>Whether an empty hand, or what a full one holds, can bear a push off.</summary>
    public static bool TreparEsApoyo(GrabSlot hand) => !hand.Holds || IsFirm(hand.Rigidbody) ||
        (hand.Rigidbody!.Mass >= TreparMasaApoyo && hand.Rigidbody.GetInParents<Actor>(inactive: true) == null);

    /// <summary>Whether a hand holds on to something that one can hang from, also by way of so many others.</summary>
    public static bool Bears(GrabSlot hand, int others = 3)
    {
        if (!hand.Holds) return false;
        if (hand.Interactable?.actor.Live() is not { } held) return !IsCarried(hand.Rigidbody);
        var body = held.bodyHandeler;
        return others > 0 && (body.TouchesGround || body.IsBorne(others - 1));
    }

    /// <summary>A loose thing that is too light to hang on, and that nothing but hands hold.</summary>
    static bool IsCarried(Body? held)
    {
        if (held == null || held.Kinematic || held.Frozen != FrozenAxes.None || held.Mass >= TreparMasaApoyo) return false;
        foreach (var joint in held.TiedBy)
            if (joint.GetInParents<Actor>() == null) return false;
        return true;
    }
}
