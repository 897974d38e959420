namespace KZ.Core;

static class StagesHooks
{
    public static Hooks All => new()
    {
        AfterFirstScene = [Stages.Elevators.KZVolumeLightChispas.Registrar],
    };
}
