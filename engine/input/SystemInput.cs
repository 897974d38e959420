namespace Toybox;

static class SystemInput
{
    public static void StartText() { }
    public static void StopText() { }
}
