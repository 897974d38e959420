/*
 * Reports on gamepads in two ways. Escuchar logs those already connected and subscribes to device
 * changes, which OnDeviceChanged passes on to Apuntar. Diagnostico instead builds a text from the
 * current state whenever it is called, using Pulsado for the controls in use. The event handlers
 * don't touch the display themselves; they only set the window's changed flag.
 */
using System.Globalization;
using System.Text;

namespace KZ.Movil;

// Lists the connected gamepads in the window, and logs them to a file that helps to find out why one doesn't work.
partial class KZVentanaMandos
{
    const string LogFile = "mandos_diagnostico.txt";
    const int MostPressed = 6;

    static void Escuchar()
    {
        // A second subscription would log every change twice. The handler is static, so it also
        // logs while there is no window.
        if (_escuchando) return;
        _escuchando = true;
        InputDevices.Changed += OnDeviceChanged;
        foreach (var device in InputDevices.All) Apuntar(device, "ya conectado");
    }

    static void OnDeviceChanged(InputDevice device, DeviceChange change)
    {
        // Set for changes of any kind, including those that aren't logged.
        if (_instancia.Live() is { } window) window.changed = true;
        if (change == DeviceChange.Added) Apuntar(device, "conectado");
        else if (change is DeviceChange.Removed or DeviceChange.Disconnected) Apuntar(device, "desconectado");
    }

    /// <summary>Appends a line about a gamepad or joystick to a log file in the user's folder.</summary>
    static void Apuntar(InputDevice device, string reason)
    {
        if (device is not (Joystick or Gamepad)) return;
        var about = device.Description;
#pragma warning disable RS0030 // People read this file, so it has the date.
        var line = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} | {reason} | {device.DisplayName}")
#pragma warning restore RS0030
            + $" | layout {device.Layout} | interfaz {about.Interface} | producto {about.Product} | fabricante {about.Maker}"
            + $" | clase {about.Class} | capacidades {about.Capabilities}";
        // The device provides this name, which must not be able to start a new line of the log.
        line = line.ReplaceLineEndings(" ");
        Log.Info("[Mandos] " + line);
        try
        {
            File.AppendAllLines(Path.Combine(Application.UserFolder, LogFile), [line]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game's log has the line too.
        }
    }

    static string Diagnostico()
    {
        var text = new StringBuilder(T(Txt.Detectados));
        var any = false;
        foreach (var device in InputDevices.All)
        {
            if (device is not (Joystick or Gamepad) || KZAsignadorMovil.EsMandoVirtual(device)) continue;
            any = true;
            text.Append("\n• ").Append(device.DisplayName);
            if (device is Gamepad)
            {
                // The index counts from 0 and is shown from 1. Without a live manager the gamepad
                // is listed as having no player. Joysticks get no such note.
                var player = Manager.Live() is { } manager ? manager.GetUserIndexWithSpecificDevice(device) : -1;
                text.Append(" — ").Append(player < 0 ? T(Txt.SinJugador) : $"{T(Txt.Jugador)} {player + 1}");
            }
            if (Pulsado(device) is { Length: > 0 } pressed) text.Append(" — ").Append(T(Txt.Pulsando)).Append(": ").Append(pressed);
        }
        return any ? text.ToString() : $"{text} {T(Txt.Ninguno)}";
    }

    /// <summary>
    /// Gives an empty text if nothing is in use. Parts of a stick or d-pad are left out, while a
    /// control without a parent is kept. An axis must exceed 0.35 either way, so small resting
    /// values don't show: -0.52 on an axis named "z" gives "z=-0.5".
    /// </summary>
    static string Pulsado(InputDevice device)
    {
        return string.Join(", ", device.Controls
            .Where(static control => !control.Synthetic && !control.Noisy && control.Parent?.Kind is not (ControlKind.Stick or ControlKind.Dpad))
            .Select(Name).OfType<string>().Take(MostPressed));

        static string? Name(InputControl control) => control.Kind switch
        {
            ControlKind.Button when control.Held => control.Name,
            ControlKind.Axis when Math.Abs(control.Value) > 0.35f => string.Create(CultureInfo.InvariantCulture, $"{control.Name}={control.Value:0.0}"),
            _ => null,
        };
    }

    /// <summary>
    /// Other devices, such as a mouse, don't set the flag, and an earlier change stays set.
    /// </summary>
    void OnReceived(InputEvent input) => changed |= input.Device is Gamepad or Joystick;
}
