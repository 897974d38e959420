/*
 * Checks how rooms take over the camera in free mode and give it back. The tests move a room's
 * zone onto the player with Cover instead of walking the player into it, wait for the delays, and
 * compare the active room and the live camera with what is expected. Others check the measured
 * zones, the camera's aim, and the settings, which are shared by all rooms and read from a file.
 */
using KZ.Camara;
using KZ.Gamemodes;
using KZ.Show;
using Voriz;

namespace Tests.game.camera;

public sealed class InteriorCameraTests : InteriorTest
{
    static CMVcamTargeter Game => Find.First<CMVcamTargeter>()!;

    [Fact]
    public void A_room_takes_the_camera_and_gives_it_back_each_after_its_delay()
    {
        Begin();
        // Without a blend the picture cuts, so the camera's position can be compared as soon as
        // the room is active.
        Settings.transicion = 0;
        var kitchen = Room("Kitchen");
        // A short absence restarts the count: 0.1 s inside, then outside, then 0.1 s inside is not
        // enough, but 0.14 s more, 0.24 s without a break, is. Leaving works the same way with a
        // longer delay: 0.3 s keeps the kitchen, a brief return restarts the count, and 0.44 s
        // without a break gives it up.
        Stay(inside: true, 0.1, null);
        Stay(inside: false, 0.1, null);
        Stay(inside: true, 0.1, null);
        Stay(inside: true, 0.14, kitchen);
        Assert.Equal(kitchen.PosicionCamara, Camera.Main!.Transform.Position);
        Assert.Equal(65, Camera.Main.FieldOfView);

        Stay(inside: false, 0.3, kitchen);
        Stay(inside: true, 0.1, kitchen);
        Stay(inside: false, 0.3, kitchen);
        Stay(inside: false, 0.14, null);
        Assert.Same(Game.KZCamaraVirtual, Brain.Live);
        // The room's own camera stays active for about half a second after it has lost the
        // picture.
        Assert.InRange(Until(() => !kitchen.vcam!.GameObject.Active), 0.4, 0.6);

        void Stay(bool inside, double seconds, KZCamarasInteriores.Interior? shown)
        {
            // Moves the zone, not the player: outside means that it hangs 30 m above.
            Cover(kitchen, inside);
            Seconds(seconds);
            Assert.Same(shown, Rooms.Activo);
        }
    }

    [Fact]
    public void A_lone_player_far_out_in_the_town_is_in_the_middle_of_the_picture()
    {
        Begin();
        var player = Actor.CachedActors[0];
        player.Put(new(-24, 0, -15));
        Seconds(5);
        var seen = Camera.Main!.WorldToView(player.GetTrackingTransform().Position);
        Assert.InRange(seen.X, 0.4f, 0.6f);
    }

    [Fact]
    public void The_smallest_enabled_zone_that_holds_all_players_wins()
    {
        Begin(players: 2);
        var (kitchen, garage) = (Room("Kitchen"), Room("Garage"));
        Cover(kitchen);
        // A zone of 2 m round the first player does not hold the second, so no room may take over.
        kitchen.zonaEscena!.Size = new Vector3(2);
        Seconds(0.5);
        Assert.Null(Rooms.Activo);

        (kitchen.zonaEscena.Size, garage.ajustes.zonaTamano) = (new Vector3(30), new Vector3(31));
        Cover(garage);
        Seconds(0.5);
        // Both zones hold everybody now, and 30 m beats 31 m although the garage came last.
        Assert.Same(kitchen, Rooms.Activo);

        kitchen.ajustes.activa = false;
        Seconds(0.5);
        Assert.Same(garage, Rooms.Activo);

        // With nobody alive the room is given up within three steps, without the usual delay for
        // leaving.
        foreach (var actor in Actor.CachedActors.ToList()) actor.statusHandeler.TryKill(true);
        Steps(3);
        Assert.Null(Rooms.Activo);
    }

    [Fact]
    public void A_room_without_a_box_gets_the_space_between_its_walls()
    {
        Begin();
        // The garage's zone is measured from its walls: its middle is near z = 10, and the centre
        // less half the height must lie at the floor.
        var (centre, _, size) = KZCamarasInteriores.Zona(Room("Garage"));
        Assert.InRange(Vector3.Distance(centre with { Y = 0 }, new Vector3(0, 0, 10)), 0, 0.3f);
        Assert.InRange(size.X, 9, 10);
        Assert.InRange(size.Z, 5, 6);
        Assert.InRange(centre.Y - size.Y / 2, 0, 0.2f);
    }

    [Fact]
    public void Rotation_and_zoom_are_added_once_to_the_aim_of_a_fixed_camera()
    {
        Begin();
        // The preview keeps the shop active wherever the player is.
        var shop = Rooms.Previsualizar = Room("Shop");
        (Settings.transicion, shop.ajustes.fija) = (0, true);
        Seconds(0.1);
        shop.ajustes.desplazamiento = new Vector3(2, 0, 0);
        Seconds(0.1);
        // A fixed camera still aims at the centre of the zone after it has been moved by 2 m, so
        // the expected aim is computed from its present position.
        var (camera, aim) = (Camera.Main!, KZCamarasInteriores.Zona(shop).Centre - shop.PosicionCamara);
        Assert.InRange(Maths.Angle(camera.Transform.Forward, aim), 0, 0.1f);

        (shop.ajustes.fija, shop.ajustes.suavizado) = (false, 3);
        // Gives the smoothed camera time to settle, so that the difference measured below comes
        // from the new rotation alone.
        Seconds(6);
        var before = Maths.ToEuler(camera.Transform.Rotation);
        (shop.ajustes.rotacion, shop.ajustes.zoom) = (new Vector3(10, 20, 5), 8);
        Seconds(1);
        var after = Maths.ToEuler(camera.Transform.Rotation);
        // Compares the turn on each axis with the setting; a rotation applied twice would show 20
        // degrees instead of 10.
        for (var axis = 0; axis < 3; axis++) Assert.Equal(shop.ajustes.rotacion[axis], Maths.AngleBetween(before[axis], after[axis]), 0.5f);
        // A zoom of 8 is limited to 4, so 65 degrees become 16.25.
        Assert.Equal(65 / 4f, camera.FieldOfView, 0.01f);
    }

    [Fact]
    public void The_settings_act_only_in_free_mode_and_leaving_it_restores_the_camera()
    {
        Settings.zoom = 2;
        Settings.fovMaximo = 44;
        Settings.elevacion = 80;
        Settings.transicion = 0.3f;
        Begin(players: 2, GameModeEnum.Melee);
        Assert.False(Rooms.ModoLibre);
        // Recorded before free mode starts, since the camera must return to exactly these values.
        var own = State();

        // Free mode ends half a second after the last request.
        while (!Rooms.ModoLibre)
        {
            Rooms.Activar();
            Frames(2);
        }
        // The field of view is the setting of 44 divided by the zoom of 2. The last three values
        // show that the rotation helper, the offset adjustment and the editor exist just during
        // free mode.
        Assert.Equal((6, 1.05f, 22, 0.3f, true, true, true), State());
        // Ninety degrees less the angle to straight up is the elevation of the offset above the
        // horizon.
        Assert.Equal(85, 90 - Maths.Angle(Game.Get<OffsetFollow>()!.Offset, Vector3.UnitY), 0.01f);

        Seconds(0.6);
        Assert.Equal(own, State());

        static (float, float, float, float, bool, bool, bool) State() =>
            (Game.KZCompositor.m_MinimumDistance, Game.KZCompositor.m_GroupFramingSize, MathF.Round(Camera.Main!.FieldOfView), Brain.BlendSeconds,
                Game.Get<Recomposer>() != null, CMVcamTargeter.KZAjusteDesplazamiento is not null, Find.First<KZEditorCamara>() != null);
    }

    /// <summary>
    /// An empty file and a null give defaults without a warning. A text that breaks off is dropped
    /// whole, so the zoom of 2 in it is lost and one warning is logged. A missing list leaves the
    /// zoom of 2 intact, and numbers that are not finite fall back one by one.
    /// </summary>
    [Theory]
    [InlineData("", 1, 0)]
    [InlineData("null", 1, 0)]
    [InlineData("{ \"zoom\": 2, \"interi", 1, 1)]
    [InlineData("{ \"zoom\": 2, \"interiores\": null }", 2, 0)]
    [InlineData("{ \"zoom\": \"NaN\", \"interiores\": [null, { \"nombre\": \"Shop\", \"fov\": \"Infinity\" }] }", 1, 0)]
    public void What_is_missing_or_damaged_in_the_file_takes_its_default(string text, float zoom, int warnings)
    {
        File.WriteAllText(KZAjustesCamaraLibre.Ruta, text);
        KZAjustesCamaraLibre.Recargar();
        Assert.Equal((zoom, 6f, 65f), (Settings.zoom, Settings.distanciaMinima, Settings.Interior("Shop").fov));
        Assert.Equal(warnings, Complaints.Count(static line => line.Contains("[CamaraLibre] No se pudieron leer los ajustes: ")));
    }
}
