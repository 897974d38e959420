/*
 * Turns contacts into damage, and damage into lost health, knock-outs and figures on a board.
 * DamageCheck works out each hit, stores it in healthDamage and passes it to UpdateDamage, which
 * updates the labels, the graph and the counters. UpdateHealth subtracts the stored damage in the
 * next frame and clears it. Physics steps advance the graph and show the counters, which DPS
 * resets, while frames show and update the health.
 */
using static InteractableObject;

/// <summary>A punch bag that takes damage like a bruiser, and shows it on a board.</summary>
[Needs(typeof(Body))]
public sealed class PunchBag : Component
{
    public enum DamageState { normal, special, falling }

    const float HeaviestHitter = 40, Softness = 1100, HardestPush = 20, GraphStep = 0.01f;

    /// <summary>
    /// Alternates with white from hit to hit, so that neighbouring entries can be told apart.
    /// </summary>
    static readonly Colour Shaded = new(0.625f, 0.625f, 0.625f, 1.25f);

    /// <summary>The least speed of a hit that causes damage.</summary>
    public float damageMinimumVelocity;

    public float damageModifier = 1, damageSpamCounter;
    public DamageState damageState;

    /// <summary>The loss of health at once that knocks the dummy out: the larger of the two counts.</summary>
    public float knockoutThreshold, painThreshold;

    public float health, maxHealth, healthRegeneration;

    /// <summary>Damage that the next update subtracts from the health.</summary>
    public float healthDamage;

    public bool unconscious;
    public float unconsciousTime, maxUnconsciousTime;

    public Label healthText = null!, averageText = null!, damagePerSecondText = null!, hitsPerSecondText = null!;
    public Label damageText1 = null!, damageText2 = null!, damageText3 = null!, damageText4 = null!, damageText5 = null!;

    /// <summary>The graph of damage. Each physics step adds a point, and 100 damage are one unit high.</summary>
    public LineRenderer line = null!;

    /// <summary>The damage of the last five hits, the latest first.</summary>
    public float dmg1, dmg2, dmg3, dmg4, dmg5;

    public bool scrollLine;
    public float damagePerSecond, hitsPerSecond;

    /// <summary>
    /// Set by a hit and cleared by the next Tick: the graph already has its point for that step.
    /// </summary>
    bool ticked;
    Body body = null!;
    /// <summary>
    /// NaN differs from every number, so the first call of Show always writes its label.
    /// </summary>
    float shownHealth = float.NaN, shownDamage = float.NaN, shownHits = float.NaN;

    /// <summary>Resets the counters of the current second.</summary>
    public void DPS() => damagePerSecond = hitsPerSecond = 0;

    /// <summary>Calculates the damage of a contact. Each contact point counts as a hit.</summary>
    public void DamageCheck(ReadOnlySpan<ContactPoint> points, InteractableObject? record, Vector3 velocity, Body? hitter, float speed)
    {
        // A hitter without a body, such as fixed scenery, counts as the heaviest one.
        var mass = hitter != null ? Math.Clamp(hitter.Mass, 0, HeaviestHitter) : HeaviestHitter;
        foreach (var point in points)
        {
            // Only the speed along the normal counts, so a grazing hit does little. A mass of 40
            // at 10 straight on gives 400 / 1100 = 0.36. A kick with a modifier of 1 makes that 51
            // after rounding; without a record it rounds to 0 and isn't counted.
            var damage = damageModifier * Math.Abs(mass * Vector3.Dot(velocity, point.Normal) / Softness);
            damage *= damageState switch { DamageState.falling => 5, DamageState.special => 2.5f, _ => 1 };
            // A counter of 5 gives half as much damage again.
            if (damageSpamCounter > 0) damage *= 1 + damageSpamCounter / 10;
            if (record != null)
            {
                (damage, var push) = Blow(record.damageModifier, damage, point.Normal);
                // Comes before the check of the speed, so even a hit that is too slow to cause
                // damage moves the bag.
                body.Push(push, PushKind.Velocity);
            }
            damage = MathF.Round(damage);
            if (damage > 0 && speed > damageMinimumVelocity) UpdateDamage(healthDamage = damage);
        }
    }

    /// <summary>Shows a hit on the board.</summary>
    public void UpdateDamage(float damage)
    {
        // Shifts from the oldest to the latest, or one value would overwrite them all.
        dmg5 = dmg4;
        dmg4 = dmg3;
        dmg3 = dmg2;
        dmg2 = dmg1;
        dmg1 = damage;
        // Divides by five even before five hits have landed: a first hit of 50 shows 10.
        averageText.Text = $"{(dmg1 + dmg2 + dmg3 + dmg4 + dmg5) / 5}";
        ReadOnlySpan<Label> hits = [damageText1, damageText2, damageText3, damageText4, damageText5];
        // Runs from the last label down, so each one copies its neighbour before that changes. The
        // colour moves along with its number.
        for (var i = hits.Length - 1; i > 0; i--) (hits[i].Text, hits[i].Colour) = (hits[i - 1].Text, hits[i - 1].Colour);
        (damageText1.Text, damageText1.Colour) = ($"{damage}", damageText1.Colour == Shaded ? Colour.White : Shaded);
        Scroll(damage / 100);
        ticked = true;
        damagePerSecond += damage;
        hitsPerSecond++;
    }

    /// <summary>
    /// Adds a zero to the graph in a step without a hit. After a hit it schedules a reset of the
    /// counters instead, since UpdateDamage has already scrolled.
    /// </summary>
    public void Tick()
    {
        if (ticked) Later(DPS, 1);
        else Scroll(0);
        ticked = false;
    }

    /// <summary>
    /// Regenerates first, then subtracts the stored damage, of which an unconscious dummy takes a
    /// quarter. At a full health of 100, a hit of 60 against thresholds of 50 and 30 leaves 40 and
    /// knocks the dummy out. Each knock-out lasts one second longer than the last, because
    /// maxUnconsciousTime grows by 1.
    /// </summary>
    public void UpdateHealth()
    {
        var left = health < maxHealth ? health + Clock.Delta * healthRegeneration : health;
        if (left > 0) left -= unconscious ? healthDamage / 4 : healthDamage;
        if (!unconscious && health - left >= Math.Max(painThreshold, knockoutThreshold))
            (unconscious, unconsciousTime) = (true, ++maxUnconsciousTime);
        if (left <= 0) unconsciousTime = ++maxUnconsciousTime;
        (healthDamage, health) = (0, Math.Clamp(left, 0, maxHealth));
    }

    /// <summary>Counts down the time of a knock-out, and restores the health at its end.</summary>
    public void CheckConscious()
    {
        unconsciousTime = Math.Max(0, unconsciousTime - Clock.Delta);
        if (!unconscious) return;
        unconsciousTime = Math.Min(unconsciousTime, maxUnconsciousTime);
        if (unconsciousTime <= 0) health = maxHealth;
    }

    protected override void OnCreated() => body = Get<Body>()!;

    protected override void OnStarted()
    {
        for (var i = 0; i < line.Points.Length; i++) line.Points[i] = new Vector3(0.1f * i, 0, 0);
        Repeat(DPS, 1, 1);
    }

    /// <summary>
    /// The speed is that of the whole relative movement, while the damage uses only its part along
    /// the normal.
    /// </summary>
    protected override void OnContactBegan(Contact contact) => DamageCheck(contact.Points, contact.OtherObject.Get<InteractableObject>(),
        contact.RelativeVelocity, contact.OtherBody, contact.RelativeVelocity.Length());

    protected override void OnStep()
    {
        Tick();
        Show(damagePerSecondText, damagePerSecond, ref shownDamage);
        Show(hitsPerSecondText, hitsPerSecond, ref shownHits);
    }

    protected override void OnFrame()
    {
        // Shown before the update, so the label is one frame behind.
        Show(healthText, MathF.Round(health), ref shownHealth, "%");
        UpdateHealth();
    }

    /// <summary>
    /// Turns the raw damage into the final damage and a change of velocity for the bag. The eased
    /// share rises smoothly from 0 to 1 and stays there: a raw 0.5 gives 0.5 and a punch of 20, and
    /// from 1 upwards a punch does 30.
    /// </summary>
    static (float Damage, Vector3 Push) Blow(Damage kind, float damage, Vector3 normal)
    {
        var share = Math.Clamp(damage, 0, 1);
        var eased = share * share * (3 - 2 * share);
        return kind switch
        {
            Damage.Ignore => default,
            Damage.Default => (damage, default),
            Damage.Object => (Math.Clamp(20 * damage, 10, 100), 5 * normal),
            Damage.Punch => (float.Lerp(10, 30, eased), 10 * normal),
            Damage.Kick => (Math.Clamp(140 * damage, 10, 100), 10 * normal + 4 * Vector3.UnitY),
            Damage.DivingKick => (float.Lerp(10, 40, eased), 20 * normal),
            Damage.Headbutt => (Math.Clamp(60 * damage, 10, 100), 10 * normal),
            Damage.DivingHeadbutt => (Math.Clamp(180 * damage, 20, 100), 20 * normal),
            Damage.Knockout => (1_000_000, 10 * normal),
            Damage.Special_Road => (2 * damage, Maths.MoveTowards(default, normal + 40 * Vector3.UnitX, HardestPush)),
            Damage.Special_Train => (2 * damage, Maths.MoveTowards(default, 20 * (normal - Vector3.UnitZ), HardestPush)),
            _ => (damage, 10 * normal),
        };
    }

    /// <summary>
    /// Rewrites the text only when the value has changed, and remembers it in the caller's field.
    /// </summary>
    static void Show(Label label, float value, ref float shown, string unit = "")
    {
        if (value != shown) label.Text = $"{shown = value}{unit}";
    }

    /// <summary>
    /// Moves the heights one point to the left while the x positions stay, then puts the newest at
    /// the end. A line without points is left alone.
    /// </summary>
    void Scroll(float newest)
    {
        var points = line.Points;
        for (var i = 0; i < points.Length - 1; i++) points[i] = new Vector3(GraphStep * i, points[i + 1].Y, 0);
        if (points.Length > 0) points[^1] = new Vector3(GraphStep * points.Length, newest, 0);
    }
}
