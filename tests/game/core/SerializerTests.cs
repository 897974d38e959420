using Lumbervane.Common;

namespace Tests.game.core;

public sealed class SerializerTests : EngineTest
{
    enum Mood : ulong { Calm, Wild = ulong.MaxValue }

    sealed class Cub : Serializer.ISelfComposer, Serializer.IMemberLimiter
    {
        public string? name;
        public Cub? friend;
        public List<string>? toys, sameToys;
        public Dictionary<v2i, Vector3> nests = [];
        public object? anything;
        public Mood mood;
        public DateTime born;
        public Type? kind;
        [Serializer.StaticMemberLimit(3)] public int[] steps = [];
        [Serializer.DynamicMemberLimit] public List<Mood> moods = [];
        [Serializer.Exclude] public int secret = 7;
        public Action? wake = static () => { };
        [Serializer.Exclude] public float Weight { get; set; }

        public int GetMemberLimit(string fieldName) => 2;
        public void Decompose(Serializer.IMemberSink members) => (members["grams"], members["pal"]) = (Weight * 1000, friend);
        public void Recompose(Serializer.IMemberSource members) => Weight = members.Get<float>("grams") / 1000;
    }

    sealed class Link
    {
        public Link? next;
        public short number;
    }

    record struct Tag(object? Owner);

    sealed class Barn
    {
        public byte[] hay = new byte[1 << 20];
    }

    sealed class Crate : Component
    {
        public int apples;
    }

    public SerializerTests() => Serializer.Retain(silent: true);

    static Cub Family()
    {
        var cub = new Cub { name = "Zoë", toys = ["drum", "ball"], mood = Mood.Wild, born = new(2020, 5, 1), secret = 1, wake = null, Weight = 2.5f };
        cub.sameToys = cub.toys;
        cub.kind = typeof(List<Cub>);
        cub.steps = [1, 2, 3, 4, 5];
        cub.moods = [Mood.Wild, Mood.Calm, Mood.Wild];
        cub.friend = new Cub { friend = cub, anything = new Dictionary<string, Colour[]> { ["fur"] = [Colour.Grey] }, Weight = 4 };
        cub.nests[new v2i(1, -2)] = new Vector3(3, 4, 5);
        return cub;
    }

    static byte[] Save(object? root)
    {
        var stream = new MemoryStream();
        Serializer.SerializeToStream(root, stream);
        return stream.ToArray();
    }

    static byte[] Bytes(params object[] parts)
    {
        var writer = new BinaryWriter(new MemoryStream());
        foreach (var part in parts) typeof(BinaryWriter).GetMethod("Write", [part.GetType()])!.Invoke(writer, [part]);
        return ((MemoryStream)writer.BaseStream).ToArray();
    }

    [Fact]
    public void A_graph_comes_back_with_its_cycle_shared_list_limits_and_exclusions()
    {
        var cub = Serializer.DeserialiseFromMemory<Cub>(Serializer.SerializeToMemory(Family()))!;
        Assert.Equal(("Zoë", Mood.Wild, new DateTime(2020, 5, 1), typeof(List<Cub>)), (cub.name, cub.mood, cub.born, cub.kind));
        Assert.Same(cub, cub.friend!.friend);
        Assert.Same(cub.toys, cub.sameToys);
        Assert.Equal(["drum", "ball"], cub.toys);
        Assert.Equal(new Vector3(3, 4, 5), cub.nests[new v2i(1, -2)]);
        Assert.Equal([1, 2, 3, 0, 0], cub.steps);
        Assert.Equal([Mood.Wild, Mood.Calm], cub.moods);
        Assert.Equal([Colour.Grey], ((Dictionary<string, Colour[]>)cub.friend.anything!)["fur"]);
        Assert.Equal((7, 2.5f, 4f), (cub.secret, cub.Weight, cub.friend.Weight));
        // A saved null is restored; an excluded value leaves what the constructor gave.
        Assert.Equal((true, false), (cub.wake is null, cub.friend.wake is null));
        Assert.Null(Serializer.DeserialiseFromMemory<Cub>(Save(null)));
    }

    [Fact]
    public void What_constructors_reserve_is_no_burden_when_the_stream_fills_it()
    {
        var barns = Enumerable.Range(0, 70).Select(static _ => new Barn()).ToList();
        Assert.Equal(70, Serializer.DeserialiseFromMemory<List<Barn>>(Save(barns))!.Count);
    }

    [Fact]
    public void A_small_stream_has_exactly_the_bytes_of_the_format()
    {
        byte[] expected =
        [
            0, 0, 0, 0, 3, 0, 0, 0,
            15, .. "System.Object[]"u8, 3, 0, 0, 0, 3, 0, 0, 0, 1, 1, 0, 0, 0, 0, 1, 2, 0, 0, 0,
            13, .. "System.String"u8, 2, .. "hi"u8,
            36, .. "Tests.game.core.SerializerTests+Link"u8, 2, 0, 0, 0, 4, .. "next"u8, 1, 2, 0, 0, 0, 0, 6, .. "number"u8, 7, 2, 1, 0,
        ];
        var link = new Link { number = 258 };
        link.next = link;
        Assert.Equal(expected, Save(new object?[] { "hi", null, link }));

        var memory = Enumerable.Repeat((byte)9, 300).ToArray();
        Assert.Equal(expected.Length, Serializer.SerializeToMemory(new object?[] { "hi", null, link }, memory, clearRemainder: true, 100));
        Assert.Equal([.. Enumerable.Repeat((byte)9, 100), .. expected, .. new byte[200 - expected.Length]], memory);
    }

    [Fact]
    public void A_chain_of_a_hundred_thousand_survives()
    {
        Link? chain = null;
        for (var i = 0; i < 100_000; i++) chain = new Link { next = chain };
        var length = 0;
        for (var link = Serializer.DeserialiseFromMemory<Link>(Save(chain)); link is not null; link = link.next) length++;
        Assert.Equal(100_000, length);
    }

    [Fact]
    public void Nested_instances_return_to_their_places_whichever_is_met_first_and_a_failed_load_leaves_none()
    {
        var template = RegisterCrate(marked: true);
        var outer = template.Instantiate()!;
        var inner = template.Instantiate(parent: outer.Transform)!;
        outer.Name = "Outer";
        inner.Name = "Inner";
        inner.Transform.LocalPosition = Vector3.UnitY;
        inner.Get<Crate>()!.apples = 5;
        inner.Get<Crate>()!.Enabled = false;
        outer.SetActive(false);
        var saved = Save(new List<Component> { inner.Get<Crate>()!, outer.Transform });
        outer.Destroy();
        Frames(1);

        Assert.Throws<InvalidDataException>(() => Serializer.DeserialiseFromMemory<List<Component>>(saved[..^3]));
        Assert.Empty(Find.All<Crate>(inactive: true));

        var loaded = Serializer.DeserialiseFromMemory<List<Component>>(saved)!;
        var crate = (Crate)loaded[0];
        Assert.Equal(("/Outer/Inner", Vector3.UnitY), (Paths.GetScenePath(crate.GameObject), crate.Transform.LocalPosition));
        Assert.Equal((5, false, false), (crate.apples, crate.Enabled, loaded[1].GameObject.ActiveSelf));
    }

    [Fact]
    public void What_would_not_come_back_is_refused_by_name_and_the_old_file_stays()
    {
        var path = Path.Combine(Application.UserFolder, "saves", "cub.bin");
        Serializer.SerializeToFile(Family(), path);
        foreach (var (value, name) in ((object, string)[])[(new HashSet<int>(), "HashSet<Int32>"), (new int[2, 2], "Int32[,]"), (1m, "Decimal")])
            Assert.Contains(name, Assert.Throws<InvalidOperationException>(() => Serializer.SerializeToFile(new Cub { anything = value }, path)).Message);
        Assert.Equal("Zoë", Serializer.DeserialiseFromFile<Cub>(path)!.name);
    }

    public static TheoryData<string, byte[]> BadStreams => new()
    {
        { "a foreign type", Bytes(0, 1, "System.Diagnostics.Process", 0) },
        { "a foreign type with its assembly", Bytes(0, 1, typeof(UriBuilder).AssemblyQualifiedName!, 0) },
        { "a list of a foreign type", Bytes(0, 1, "System.Collections.Generic.List`1[System.UriBuilder]", 0, 0) },
        { "a class of the engine", Bytes(0, 1, "Toybox.Mesh", 0) },
        { "two billion records", Bytes(0, 2_000_000_000, "System.String", "") },
        { "two billion elements", Bytes(0, 1, "System.Int64[]", 2_000_000_000, 2_000_000_000, 0L) },
        { "two billion empty places", Bytes(0, 1, "System.String[]", 0, 2_000_000_000) },
        { "empty places that add up", Bytes(0, 2, "System.Byte[]", 0, 40_000_000, "System.Byte[]", 0, 40_000_000) },
        { "more elements than places", Bytes(0, 1, "System.Byte[]", 2, 1, (short)0) },
        { "constructors that add up", Bytes([0, 200, .. Enumerable.Repeat(Bytes(typeof(Barn).FullName!, 0), 200)]) },
        { "thousands of kinds of list", Bytes([0, 2000, .. KindsOfList().Take(2000).Select(static name => Bytes(name, 0, 0))]) },
        {
            "a key that holds itself",
            Bytes(0, 2, typeof(Dictionary<object, object>).ToString(), 1, (byte)1, 1, (byte)0,
                typeof(Tag).FullName!, 1, "<Owner>k__BackingField", (byte)1, 1, false)
        },
        { "a negative count", Bytes(-1, 0) },
        { "a long text", Bytes(0, 1, new byte[] { 255, 255, 255, 255, 7 }) },
        { "a wrong index", Bytes(0, 1, "System.Object[]", 1, 1, (byte)1, 1) },
        { "a template without the marker", Bytes(1, "Crate", "", "Crate", true, new byte[36], 1f, false, 0) },
    };

    [Theory]
    [MemberData(nameof(BadStreams))]
    public void A_bad_stream_is_refused_without_the_memory_that_it_asks_for_and_the_next_load_works(string what, byte[] bytes)
    {
        RegisterCrate(marked: false);
        var good = Save(Family());
        Serializer.DeserialiseFromMemory<Cub>(good);
        foreach (var stream in (Stream[])[new MemoryStream(bytes), new Unmeasured(bytes)])
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Assert.Throws<InvalidDataException>(() => Serializer.DeserialiseFromStream<object>(stream));
            Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 68 << 20, what);
        }
        Assert.Empty(Find.All<Crate>());
        Assert.Equal("Zoë", Serializer.DeserialiseFromStream<Cub>(new Unmeasured(good))!.name);
    }

    [Fact]
    public void Cut_and_changed_streams_all_load_or_throw_within_the_budget()
    {
        Expect("Failed to reconstruct");
        var good = Save(Family());
        var dice = new Dice(5);
        var loaded = 0;
        for (var i = 0; i < 2000; i++)
        {
            var bytes = good[..(i % 4 == 0 ? dice.Range(1, good.Length) : good.Length)];
            for (var change = 0; change < i % 4; change++) bytes[dice.Range(0, bytes.Length)] = (byte)dice.Range(0, 256);
            var before = GC.GetAllocatedBytesForCurrentThread();
            if (Record.Exception(() => Serializer.DeserialiseFromMemory<Cub>(bytes)) is null) loaded++;
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, i == 0 ? long.MaxValue : 65 << 20);
        }
        Assert.InRange(loaded, 50, 1500);
    }

    [Fact]
    public void The_log_leads_to_the_broken_member()
    {
        var (cub, path) = (Family(), Path.Combine(Application.UserFolder, "run.log"));
        cub.friend!.anything = new List<object> { cub.friend, 1m };
        Assert.Throws<InvalidOperationException>(() => Serializer.SerializeToMemory(cub, log: true, overrideLogPath: path));
        var log = File.ReadAllText(path);
        Assert.Contains("] .pal.anything = (List<Object>) (no limit, size: 2)\n[00001] .pal.anything[00] = (Cub) ", log);
        Assert.Contains("[00000] .pal.friend = (Cub) ", log);
        Assert.Contains("got exception System.InvalidOperationException: Decimal", log);
    }

    static IEnumerable<string> KindsOfList() =>
        from key in Enum.GetNames<TypeCode>()[3..14]
        from value in Enum.GetNames<TypeCode>()[3..14]
        from other in (string[])["String", "Object", "Type", "DateTime", "String[]", "Object[]", "Type[]", "DateTime[]"]
        from shape in (string[])["[]", "[][]", "[][][]"]
        select $"{typeof(Dictionary<,>).FullName}[System.{key}[],{typeof(Dictionary<,>).FullName}[System.{value}[],System.{other}]]{shape}";

    static Template RegisterCrate(bool marked)
    {
        BuiltIn.Register("Crate", () => new Template("Crate", () =>
        {
            var crate = new GameObject("Crate");
            crate.Add<Crate>();
            if (marked) crate.Add<Serializer_Prefab>().resourcePath = "Crate";
            return crate;
        }));
        return BuiltIn.Get<Template>("Crate")!;
    }

    /// <summary>A stream that does not tell its length.</summary>
    sealed class Unmeasured(byte[] bytes) : MemoryStream(bytes)
    {
        public override bool CanSeek => false;
    }
}
