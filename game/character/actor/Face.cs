namespace Voriz;

/// <summary>The expression of a bruiser's face. It is only a look, so each machine computes it for itself.</summary>
sealed class Face(Actor actor, SkinnedRenderer head)
{
    /// <summary>
    /// The expressions of the eyes, in the order of the head's blend shapes. Those of the mouth follow after the closed eyes.
    /// </summary>
    enum Mood { Surprised, Angry, Happy, Calm }

    /// <summary>The change of a blend weight in a second.</summary>
    const float Glide = 700;

    /// <summary>The seconds for which a face shows a blow, being held, and joy at another's knock-out.</summary>
    const float Anger = 0.8f, Fright = 0.2f, Joy = 2.5f;

    /// <summary>The distance within which others enjoy a knock-out.</summary>
    const float Audience = 5;

    readonly float[] weights = new float[3];
    float health = actor.statusHandeler.health, angryFor, frightenedFor, happyFor;
    float crossed;
    bool wasLimp;

    /// <summary>Updates eyes and mouth. Called once a frame.</summary>
    public void Update()
    {
        var now = actor.statusHandeler.health;
        if (now < health - 1) angryFor = Anger;
        health = now;
        if (actor.IsLimp && !wasLimp) Amuse();
        wasLimp = actor.IsLimp;
        Frighten(MovementHandeler.Side.Left);
        Frighten(MovementHandeler.Side.Right);

        var mood = CurrentMood();
        angryFor -= Clock.Delta;
        frightenedFor -= Clock.Delta;
        happyFor -= Clock.Delta;
        // Shapes of the eyes don't mix: the further the eyes are closed, the less of an expression they show.
        var closed = head.GetBlend((int)FaceShape.EyesClosed) / 100;
        crossed = Maths.MoveTowards(crossed, actor.IsLimp ? 100 : 0, Glide * Clock.Delta);
        head.SetBlend((int)FaceShape.KnockedOut, crossed * closed);
        for (var shape = 0; shape < weights.Length; shape++)
        {
            weights[shape] = Maths.MoveTowards(weights[shape], shape == (int)mood ? 100 : 0, Glide * Clock.Delta);
            head.SetBlend(shape, weights[shape] * (1 - closed));
            head.SetBlend((int)FaceShape.MouthSurprised + shape, weights[shape]);
        }
    }

    Mood CurrentMood()
    {
        var driver = actor.controlHandeler;
        if (actor.IsLimp || frightenedFor > 0 || actor.actorState == Actor.ActorState.Fall) return Mood.Surprised;
        var strikes = driver.leftPunch || driver.rightPunch || driver.leftKick || driver.rightKick || driver.headbutt;
        if (angryFor > 0 || strikes) return Mood.Angry;
        if (happyFor > 0 || (driver.lift && driver.liftTimer > 0)) return Mood.Happy;
        return actor.actorState is Actor.ActorState.Jump or Actor.ActorState.Climb ? Mood.Surprised : Mood.Calm;
    }

    /// <summary>Pleases all rivals nearby.</summary>
    void Amuse()
    {
        var place = actor.bodyHandeler.Hips.Position;
        foreach (var other in Actor.CachedActors)
        {
            if (other.crewID != actor.crewID && other.effectsHandeler.face is { } face &&
                Vector3.DistanceSquared(other.bodyHandeler.Hips.Position, place) < Audience * Audience) face.happyFor = Joy;
        }
    }

    /// <summary>Frightens the bruiser that a hand holds.</summary>
    void Frighten(MovementHandeler.Side side)
    {
        var held = actor.bodyHandeler.Grab(side).Interactable?.actor;
        if (held != null && held.effectsHandeler.face is { } face) face.frightenedFor = Fright;
    }
}
