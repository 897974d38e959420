namespace KZ.Content;

static class GondolaContent
{
    public static void Register() => PompomRope.Register();
}
