using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>A behaviour of pilots. New subclasses are found by reflection, and each pilot has an instance of its own for one life.</summary>
public abstract class Habit
{
    /// <summary>The order in which habits are asked.</summary>
    public enum Rank { Reflex, Stage, Mode, Fighting, Leisure }

    public virtual Rank Urgency => Rank.Mode;

    /// <summary>Whether pilots have this habit in a match.</summary>
    public virtual bool Suits(string stage, GameModeEnum mode) => true;

    /// <summary>Decides what to do, ten times a second; false leaves it to the next habit. Overrides must not allocate.</summary>
    public abstract bool Act(Pilot pilot);
}
