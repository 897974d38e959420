/*
 * Checks the small data helpers: curves, JSON, stored preferences and smoothing. Most of it
 * compares a result with a worked value. The preferences test also restarts the engine and damages
 * the file on disk between the restarts.
 */
namespace Tests.engine;

public class DataTests : EngineTest
{
    /// <summary>
    /// At 0.25 the cubic 3t² - 2t³ gives 0.1875 - 0.03125 = 0.15625. Outside the keys the end
    /// values hold, even at infinity.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 0.15625f)]
    [InlineData(-1, 0)]
    [InlineData(float.PositiveInfinity, 1)]
    [InlineData(float.NegativeInfinity, 0)]
    public void A_curve_is_cubic_between_its_keys_and_held_outside(float time, float value) =>
        Assert.Equal(value, Curve.Ease(0, 0, 1, 1).At(time), 6);

    class Record
    {
        public string Name = "default";
        public int Number { get; set; } = 7;
        public DayOfWeek Day;
        public Vector3 Place;
        public Colour Tint;
    }

    [Fact]
    public void Json_keeps_names_and_writes_small_values_as_numbers()
    {
        var text = Json.Write(new Record { Day = DayOfWeek.Friday, Place = new Vector3(1, 2.5f, 3), Tint = new Colour(2, 0, -1, 0.5f) });
        // Number is written last although it is declared second: the fields come first, then the
        // property. The enum is written as its number, 5 for Friday.
        Assert.Equal("""{"Name":"default","Day":5,"Place":{"x":1,"y":2.5,"z":3},"Tint":{"r":2,"g":0,"b":-1,"a":0.5},"Number":7}""", text);
        // Unknown names are skipped, what is absent keeps its default such as 7, and a vector
        // given only z has zeros elsewhere.
        var read = Json.Read<Record>("""{"name":"any case","Unknown":[1],"Place":{"z":4}}""", anyCase: true)!;
        Assert.Equal(("any case", 7, new Vector3(0, 0, 4)), (read.Name, read.Number, read.Place));
        Assert.False(Json.TryRead<Record>("""{"Name":""", out _));
    }

    [Fact]
    public void Preferences_survive_a_restart_and_a_damaged_file_costs_no_start()
    {
        Preferences.Set("volume", 3);
        Preferences.Set("name", "Zoë");
        Restart();
        Assert.Equal((3, "Zoë", 9), (Preferences.Get("volume", 0), Preferences.Get("name", ""), Preferences.Get("missing", 9)));

        var file = Path.Combine(Application.UserFolder, "preferences.json");
        // Cutting off the last nine characters leaves JSON that cannot be parsed.
        File.WriteAllText(file, File.ReadAllText(file)[..^9]);
        Restart();
        // The caller's fallback comes back instead of the stored 3, and the damaged file is kept
        // under another name.
        Assert.Equal(0, Preferences.Get("volume", 0));
        Assert.True(File.Exists(Path.Combine(Application.UserFolder, "preferences.broken.json")));
    }

    [Fact]
    public void Smoothing_reaches_its_goal_without_passing_it()
    {
        float value = 0, speed = 0;
        for (var i = 0; i < 200; i++)
        {
            var next = Maths.SmoothDamp(value, 10, ref speed, 0.3f, 0.02f);
            // The lower bound is the value before, so the result may neither fall back nor pass
            // 10.
            Assert.InRange(next, value, 10);
            value = next;
        }
        Assert.Equal(10, value, 3);
    }
}
