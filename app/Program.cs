using KZ.App;

try
{
    if (args.Contains(FeatureTests.Option)) return FeatureTests.Run(args);
    Engine.Start(GameStart.Options(args).Before(KZ.Online.LanReach.Open) with { FollowsSettings = true });
    if (!Application.Headless) OwnConsole.Close();
}
catch (StartException reason)
{
    Console.Error.WriteLine(reason.Message);
    return 2;
}
return Engine.Run();
