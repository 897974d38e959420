/*
 * Collects the entry points of the LAN code in two lists: resets that put static state back to its
 * start, and creators for after the first scene, of which KZPanelRed.Crear does nothing.
 */
using KZ.Offline;
using KZ.Online;

namespace KZ.Core;

static class LanHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            LanReach.ResetStatics,
            KZConexionDirecta.ReiniciarEstaticos,
            KZSalaRed.ReiniciarEstaticos,
            KZWifiBajaLatencia.ReiniciarEstaticos,
            KZDescubrimientoLan.ReiniciarEstaticos,
            KZMenuRed.ReiniciarEstaticos,
            KZOfflineMode.ResetStatics,
            KZRedDiag.ResetStatics,
            RoomPanelLink.ResetStatics,
        ],
        AfterFirstScene = [KZDescubrimientoLan.Crear, KZMenuRed.Crear, KZOfflineMode.Init, KZPanelRed.Crear, KZRedDiag.Crear],
    };
}
