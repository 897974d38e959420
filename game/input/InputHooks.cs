using KZ.Input;
using KZ.NetworkedInput;

namespace KZ.Core;

static class InputHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            InputState.ResetStatics,
        ],
        BeforeFirstScene = [KZMandos.Iniciar],
    };
}
