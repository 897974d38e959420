/*
 * Shows the rooms that KZDescubrimientoLan finds as buttons on the start screen. BuildRoomList
 * creates the list, starts the search and fills the list at once; ActualizarPantalla then calls
 * ActualizarListaSalas, which limits its own pace and rebuilds the rows only when their signature
 * changes. A click on an open room goes through ConectarA to the room's connection. Limpiar
 * discards the list with the rest of the screen.
 */
using KZ.UI;
using static KZ.Online.KZDescubrimientoLan;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// The list of the rooms on the network.
partial class KZMenuRed
{
    const int MostRows = 4;
    const double ListInterval = 0.5;

    /// <summary>
    /// The key of the room is kept beside its button, so that the selection can be found again
    /// after a rebuild.
    /// </summary>
    readonly List<(Button Row, string Room)> rows = [];
    RectArea? _listaSalas;
    /// <summary>
    /// Null forces a rebuild at the next look, since a computed signature is never null.
    /// </summary>
    string? _firmaSalas;
    double _proximaLista;

    /// <summary>
    /// Only 1 takes the singular: a count of 0 or 2 uses the key with "_n".
    /// </summary>
    static string Counted(string key, int count) => T(key + (count == 1 ? "_1" : "_n"), count);

    static string RowText(Sala room)
    {
        var platform = room.plataforma == Computer ? $" · {Computer}" : "";
        var text = $"{T("sala_de", Markup.Escape(room.nombre, LongestName))}  " +
            $"<size=30>· {Counted("jugador", room.jugadores)} · {Counted("bruta", room.brutas)}{platform}</size>";
        // A room that is both full and of another version names the version as the reason.
        return IsOpen(room) ? text : $"{text}  <size=26><color=#FF7366>{T(room.versionDistinta ? "otra_version" : "llena")}</color></size>";
    }

    static bool IsOpen(Sala room) => room.brutas < MaxBrutasSala && !room.versionDistinta;

    /// <summary>Puts a small phone at the end of a row.</summary>
    static Image PhoneSign(RectArea row)
    {
        var body = MenuKit.AddPlate(row, "Phone", "slot", ColorNormal, 0);
        body.Area!.Pin(new(1, 0.5f), new(0.5f), new(-46, 1), new(60, 100)).LocalScale = new Vector3(0.48f, 0.48f, 1);
        var glass = RectArea.Create("Glass", body.Transform).Stretch(9, 22, 9, 14).GameObject;
        glass.Add<Image>(static image => (image.Colour, image.TakesHits) = (HouseStyle.Button, false));
        return body;
    }

    void BuildRoomList()
    {
        _listaSalas = RectArea.Create("Salas", _contenido);
        // The plate is ignored by the column's layout. It must stay the first child, because the
        // clearing of old rows stops at one child.
        MenuKit.AddPlate(_listaSalas, "Well", "well", HouseStyle.Well, 0).GameObject.Add<LayoutSize>().Ignored = true;
        MenuKit.Column(_listaSalas, 8, new Padding(20, 20, 16, 16)).Align = Align.Centre;
        _firmaSalas = null;
        _proximaLista = 0;
        KZDescubrimientoLan.Instancia.EmpezarEscucha();
        ActualizarListaSalas();
    }

    void ActualizarListaSalas()
    {
        if (Clock.RealNow < _proximaLista) return;
        _proximaLista = Clock.RealNow + ListInterval;
        var found = KZDescubrimientoLan.Instancia.Salas;
        var error = KZDescubrimientoLan.Instancia.ErrorEscucha;
        // Rooms beyond MostRows count too, so a change in a hidden one also rebuilds the list.
        var signature = error + string.Concat(found.Select(static room => $"{room.Key}|{room.nombre}|{room.jugadores}|{room.brutas}|{room.versionDistinta};"));
        if (signature == _firmaSalas) return;
        _firmaSalas = signature;

        // Read before the rows are destroyed. When no row is selected, Find gives a default entry,
        // whose Room is null.
        var selected = rows.Find(static entry => entry.Row.IsSelected).Room;
        rows.Clear();
        while (_listaSalas!.ChildCount > 1) _listaSalas.GetChild(_listaSalas.ChildCount - 1).GameObject.Destroy();
        if (error != "") Note(error, 28, ColorError);
        else if (found.Count == 0) Note(T("buscando"), 30, ColorNormal.WithAlpha(0.7f));
        foreach (var room in found.Take(MostRows)) rows.Add((FilaSala(room), room.Key));
        _contenido.Get<RowLinks>()!.Link();
        // The selection returns to the same room if it is still listed and open, or else to the
        // first button. During BuildStart that button is still null, but Limpiar has emptied the
        // rows, so nothing counts as selected.
        if (selected is not null) (rows.Find(entry => entry.Room == selected && entry.Row.Interactable).Row.Live() ?? first!).Select();

        void Note(string text, float size, Colour colour)
        {
            var note = Texto(_listaSalas, size, colour);
            note.Text = text;
            // The note is as high as a row, so that nothing jumps when the first room appears.
            MenuKit.Sized(note.Area!, height: 88);
        }
    }

    Button FilaSala(Sala room)
    {
        var row = MenuKit.Button(_listaSalas!, "", 42, () => ConectarA(room.ip, room.puerto));
        var caption = row.Caption();
        var look = row.Get<ControlLook>()!;
        row.Name = "Sala";
        caption.Font = _fuente;
        MenuKit.Sized(row.Area!, height: 88);
        caption.FitBetween(24, 42);
        Write(caption, RowText(room));
        if (room.plataforma != Computer)
        {
            caption.Area!.Stretch(30, 8, 72, 4);
            // Among the look's texts, the sign changes colour together with the caption.
            look.Texts.Add(PhoneSign(row.Area!));
        }
        if (IsOpen(room)) return row;
        // Only the plate is dimmed. The text says why, and stays readable.
        look.Texts.Clear();
        row.Interactable = false;
        return row;
    }

    void ConectarA(string ip, int puerto)
    {
        if (KZSalaRed.Activa) return;
        // The name is saved first; the address and port of the chosen room then become the stored
        // ones, which the manual screen shows next time.
        GuardarCampos();
        KZConexionDirecta.Ip = ip;
        KZConexionDirecta.Puerto = puerto;
        Room.Conectar(ip, puerto);
    }
}
