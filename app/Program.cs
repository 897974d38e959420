/*
 * Ends the process with the exit code of the feature tests, with 2 when a StartException stops the
 * start, or else with what Engine.Run returns.
 */
using KZ.App;
using KZ.Networking;

// Where nobody watches, nobody would click a message box away.
if (!args.Any(static option => option is Application.HeadlessOption or DedicatedServer.Option or FeatureTests.Option)) OwnConsole.Close();
try
{
    if (args.Contains(FeatureTests.Option)) return FeatureTests.Run(args);
    Engine.Start(GameStart.Options(args).Before(KZ.Online.LanReach.Open) with { FollowsSettings = true });
}
catch (StartException reason)
{
    Console.Error.WriteLine(reason.Message);
    OwnConsole.Replace(reason.Message);
    return 2;
}
return Engine.Run();
