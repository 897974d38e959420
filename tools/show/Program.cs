using KZ.Content;
using KZ.Core;
using KZ.Show;

if (args.Length == 0 || args[0] == "--list")
{
    foreach (var known in ShowScene.All) Console.WriteLine($"{known.Name,-20} {known.Shows}");
    return 0;
}

var scene = ShowScene.All.FirstOrDefault(known => known.Name == args[0]);
if (scene is null)
{
    Console.Error.WriteLine($"There is no show scene \"{args[0]}\"; --list names them.");
    return 2;
}

try
{
    Engine.Start(new EngineOptions
    {
        Title = $"Kerfuffle Zoo: {scene.Name}",
        Arguments = args,
        StaticResets = GameStatics.All,
        BeforeFirstScene = [Catalogue.Register, () => Scenes.Register(scene.Name, scene.Build)],
        FirstScene = scene.Name,
    });
}
catch (StartException reason)
{
    Console.Error.WriteLine(reason.Message);
    return 2;
}
return Engine.Run();
