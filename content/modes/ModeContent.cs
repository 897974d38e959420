/*
 * Registers the modes' templates under the keys by which their Template properties look them up,
 * so Register must run before those are read.
 */
namespace KZ.Content;

static class ModeContent
{
    public static void Register()
    {
        BuiltIn.Register(BeachBall.Key, static () => new Template(BeachBall.Key, BeachBall.Build));
        Enemies.Register();
        BuiltIn.Register(Hill.Key, static () => new Template(Hill.Key, Hill.Build));
        BuiltIn.Register(Pennant.Key, static () => new Template(Pennant.Key, Pennant.Build));
        BuiltIn.Register(FlagBase.Key, static () => new Template(FlagBase.Key, FlagBase.Build));
    }
}
