using KZ.SaveKiller;

if (args is ["--victim", var folder])
{
    Victim.Run(folder);
    return 0;
}
if (args.Length > 1 || !double.TryParse(args.FirstOrDefault("60"), out var seconds))
{
    Console.Error.WriteLine("Saves, is killed, and looks at what is left. Give the number of seconds, or nothing for a minute.");
    return 2;
}

var result = Killer.Run(TimeSpan.FromSeconds(seconds));
Console.WriteLine($"{result.Kills} kills, {result.Saves} finished saves, {result.Faults.Count} faults");
foreach (var fault in result.Faults) Console.WriteLine(fault);
return result.Faults.Count == 0 ? 0 : 1;
