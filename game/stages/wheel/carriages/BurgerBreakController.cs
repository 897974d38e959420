using Wire;
using static BurgerBreak.BreakLocation;

/// <summary>
/// Schedules the break of every carriage of the scene, in random order, with a weaker push each time. Runs on the server.
/// </summary>
public sealed class BurgerBreakController : Component
{
    /// <summary>
    /// Time at which a carriage begins to break, strength of the push, and the sectors in which each of its sides may break.
    /// </summary>
    public readonly record struct Slot(float Time, float Impulse, BurgerBreak.BreakLocation First, BurgerBreak.BreakLocation Second);

    public int BreaksPerStage = 2;

    /// <summary>Range of the times, in seconds from the start of the scene, and the random deviation of each.</summary>
    public float MinBreakTime = 150, MaxBreakTime = 300, BreakTimeMargin = 5;

    public float MinBreakImpulse = 10, MaxBreakImpulse = 20;

    BurgerBreak[] m_BurgerBreaks = [];
    int[] m_BreakOrder = [];

    /// <summary>Shuffles the order so that no carriage keeps its place.</summary>
    public void ShuffleBreakOrder()
    {
        for (var i = m_BreakOrder.Length - 1; i > 0; i--)
        {
            var other = Dice.Shared.Range(0, i);
            (m_BreakOrder[i], m_BreakOrder[other]) = (m_BreakOrder[other], m_BreakOrder[i]);
        }
    }

    /// <summary>The schedule for a number of carriages. The last stage includes all that are left.</summary>
    public IEnumerable<Slot> Schedule(int carriages)
    {
        var each = Math.Max(BreaksPerStage, 1);
        var stages = Math.Max(carriages / each, 1);
        var length = (MaxBreakTime - MinBreakTime) / stages;
        var gentler = (MaxBreakImpulse - MinBreakImpulse) / Math.Max(stages - 1, 1);
        for (var stage = 0; stage < stages; stage++)
        {
            var last = stage == stages - 1;
            var count = last ? carriages - each * stage : each;
            for (var i = 0; i < count; i++)
            {
                yield return new Slot(MinBreakTime + (stage + (float)i / count) * length, MaxBreakImpulse - stage * gentler,
                    Top | Left | Right | (last ? Bottom : 0), last && i == count - 1 ? Bottom : Left | Right);
            }
        }
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        m_BurgerBreaks = [.. Find.All<BurgerBreak>()];
        m_BreakOrder = [.. Enumerable.Range(0, m_BurgerBreaks.Length)];
        ShuffleBreakOrder();
        foreach (var (carriage, slot) in m_BreakOrder.Zip(Schedule(m_BreakOrder.Length)))
        {
            var wait = slot.Time + Dice.Shared.Range(-BreakTimeMargin, BreakTimeMargin);
            m_BurgerBreaks[carriage].ScheduleBreak(wait, slot.Impulse, slot.First, slot.Second);
        }
    }
}
