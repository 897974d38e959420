/*
 * Plays both roles: Killer starts this same program with "--victim" as the process to kill, while
 * a normal run counts faults and returns 1 for any.
 */
using KZ.SaveKiller;

if (args is ["--victim", var folder])
{
    Victim.Run(folder);
    return 0;
}
if (args.Length > 1 || !int.TryParse(args.FirstOrDefault("300"), out var kills))
{
    Console.Error.WriteLine("Saves, is killed, and looks at what is left. Give the number of kills, or nothing for 300.");
    return 2;
}

var result = Killer.Run(kills);
Console.WriteLine($"{kills} kills, {result.Saves} finished saves, {result.Faults.Count} faults");
foreach (var fault in result.Faults) Console.WriteLine(fault);
return result.Faults.Count == 0 ? 0 : 1;
