using KZ.Input;

namespace KZ.Movil;

// Decides which player gets a gamepad.
partial class KZVentanaMandos
{
    /// <summary>Pairs all gamepads without a player. With <paramref name="anew"/>, the others lose their players first.</summary>
    static void PairAll(EngineInputSystemManager manager, bool anew)
    {
        for (var i = 0; anew && i < manager.GetNumUsers(); i++)
        {
            // Disconnected gamepads too: when they return, they would go to the player from before the choice.
            var user = manager.GetUser(i);
            foreach (var pad in user.Devices.Concat(user.Lost).Where(IsPhysicalPad).ToArray()) user.Unpair(pad);
        }
        foreach (var pad in InputDevices.Unpaired.Where(EsMandoFisico).ToArray()) Asignar(manager, pad);
    }

    static void Asignar(EngineInputSystemManager manager, InputDevice device)
    {
        if (!device.Present || device.User is not null) return;
        var alone = Eleccion == Uso.SoloMando && !(manager.TryGetUser(0, out var first) && HasPad(first.Devices));
        var index = alone ? 0 : FirstWithLostPad(manager) is var left and >= 0 ? left : manager.FirstInputlessUser(false);
        manager.AddDevice(device, index, false);
        Log.Info($"[Mandos] {device.DisplayName} -> jugador {index + 1} ({Eleccion})");
    }

    /// <summary>The first player whose gamepad has disconnected and who has no other one, or -1.</summary>
    static int FirstWithLostPad(EngineInputSystemManager manager)
    {
        for (var i = Eleccion == Uso.PantallaYMando ? 1 : 0; manager.TryGetUser(i, out var user); i++)
            if (user.Valid && !HasPad(user.Devices) && user.Lost.Any(IsPhysicalPad)) return i;
        return -1;
    }

    static bool IsPhysicalPad(InputDevice device) => device is Gamepad && !KZAsignadorMovil.EsMandoVirtual(device);
}
