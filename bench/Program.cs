using Bench;

if (args.Length == 0 || args[0] == "--list")
{
    foreach (var known in Group.All) Console.WriteLine(known.Name);
    return 0;
}

var group = Group.All.FirstOrDefault(known => known.Name == args[0]);
if (group is null)
{
    Console.Error.WriteLine($"There is no group \"{args[0]}\"; --list names them.");
    return 2;
}
group.Run();
return group.Missed ? 1 : 0;
