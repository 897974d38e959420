/*
 * Times single engine steps while eight bruisers brawl, once driven by the computer and once by
 * pilots, to show what the computer's decisions cost. Brawl appends 250 samples a call to the list
 * it is given, and Crowd calls it ten times for each kind, so every median rests on 2500 steps. It
 * needs the stage that Run has opened.
 */
using System.Diagnostics;
using KZ.Networking.Utils;
using KZ.Tour;
using Voriz;

namespace Bench;

// Measures the cost of eight computer bruisers against eight pilots.
partial class BotsGroup
{
    void Crowd()
    {
        List<(double Seconds, long Bytes)> computers = [], pilots = [];
        for (var turn = 0; turn < 10; turn++)
        {
            Brawl(computers, Actor.ControlledTypes.AI);
            Brawl(pilots, Actor.ControlledTypes.Human);
        }
        Figure("eight computer bruisers", Median(computers) / Clock.Step, "of the step", 0.25);
        Figure("eight computer bruisers against eight pilots", Median(computers) / Median(pilots), "times", 1.3);
        // A median of 0 still lets just under half of the steps allocate; the next figure shows
        // how many do.
        Figure("allocated in the median step of eight", computers.Select(static step => step.Bytes).Order().ElementAt(computers.Count / 2), "bytes", 0);
        Figure("steps of eight that allocate, for holds and falls", 100.0 * computers.Count(static step => step.Bytes > 0) / computers.Count, "%");

        static double Median(List<(double Seconds, long Bytes)> steps) =>
            steps.Select(static step => step.Seconds).Order().ElementAt(steps.Count / 2);
    }

    /// <summary>Measures each step while eight bruisers fight each other for five seconds.</summary>
    void Brawl(List<(double Seconds, long Bytes)> steps, Actor.ControlledTypes driver)
    {
        Clear();
        for (var i = 0; i < 8; i++)
        {
            var actor = Spawn(KZNetUtils.LoadPlayerPrefab()!, new Vector3(i % 4 * 2.5f - 4, 0, i / 4 * 3 - 3), driver);
            // Spawn gives all computer bruisers one crew and all others crew 0. Separate crews
            // make everybody an opponent.
            actor.crewID = i;
            if (!actor.IsAI) Pilots.Board(actor);
        }
        for (var i = 0; i < 250; i++)
        {
            var began = Stopwatch.GetTimestamp();
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            Engine.Frame(Clock.Step);
            // Both readings are taken before Add runs, so the growth of the list is not charged to
            // the step.
            steps.Add((Stopwatch.GetElapsedTime(began).TotalSeconds, GC.GetAllocatedBytesForCurrentThread() - bytes));
        }
    }
}
