namespace KZ.Content;

static class ModeContent
{
    public static void Register()
    {
        BuiltIn.Register(BeachBall.Key, static () => new Template(BeachBall.Key, BeachBall.Build));
    }
}
