/*
 * Registers the toys' shared materials by name, before ToyFigure.Dress looks them up.
 */
namespace KZ.Content;

static class FigureContent
{
    public static void Register()
    {
        ToyFigure.Register();
    }
}
