using Lumbervane;
using Lumbervane.Common;
using Utils;
using static Lumbervane.Common.CollectionsX;

namespace Tests.game.core;

public class LibraryTests : EngineTest
{
    static readonly string[] Abc = ["a", "b", "c"];

    sealed class Shelf : Component
    {
        public SerialisableHashSet<string> books = [];
        public SerialisableDictionary<string, int> prices = new();
    }

    public static TheoryData<string, string> Sequences => new()
    {
        { "axbc", Text(InsertValueAtIndex(Abc, "x", 1)) },
        { "abcx", Text(InsertValueAtIndex(Abc, "x")) },
        { "xabyz", Text(InsertValuesAtIndices(["a", "b"], new Dictionary<int, string[]> { [0] = ["x"], [2] = ["y", "z"] })) },
        { "ab-", Text(InsertValuesAtIndices(["a", "b"], new Dictionary<int, string[]> { [5] = ["x"] })) },
        { "ac", Text(RemoveWithIndices(["a", "b", "c", "d"], -1, 1)) },
        { "a", GetValueAtWrappedOffset(Abc, "c", 1) },
        { "c", GetValueAtWrappedOffset(Abc, "none", 0) },
        { "1x1y2x2y", Text(AllPermutationsOf(static (a, b) => a + b, ["1", "2"], ["x", "y"])) },
        { "ba", Text(Shuffled(["a", "b"])) },
        { "null", Wrapper.AroundA<string>().ToString() },
        { "abcd", CLArguments.Truncate("abcdef", 4) },
    };

    [Theory]
    [MemberData(nameof(Sequences))]
    public void Collection_helpers_insert_remove_wrap_and_permute(string expected, string actual) => Assert.Equal(expected, actual);

    public static TheoryData<double, double> Numbers => new()
    {
        { 7, MathfX.Wrap(-1, 8) },
        { 6.5, MathfX.Wrap(-1.5f, 8f) },
        { 0x03, Bitwise.BitRotate_u8(0x81, 1) },
        { 0x0003, Bitwise.BitRotate_u16(0x8001, 1) },
        { -1, Bitwise.IntsToLong(0, -1) },
        { -7.5, Bitwise.UnPackFloatToVector2(Bitwise.PackVector2ToFloat(new Vector2(3, -7.5f), 10), 10).Y },
        { (double)OctDir.Up, (double)OctDirX.ToSimpleDir(22.5f, 0, 360) },
        { (double)OctDir.Right, (double)OctDirX.ToSimpleDir(67.5f, 0, 360) },
        { (double)OctDir.Down, (double)OctDirX.ToSimpleDirXZ(new Vector3(0, 5, 0)) },
        { (double)OctDir.DownLeft, (double)OctDirX.ToSimpleDirXZ(new Vector3(-1, 0, -1)) },
        { 0, Matrix2x2.Mat22Inverse(new Matrix2x2(1, 2, 2, 4)).m11 },
        { -0.5, Matrix2x2.Mat22GetAngle(Matrix2x2.Rotation(0.5f)) },
        { 0, Array.Empty<Vector2>().ClosestTo(Vector2.One).X },
        { 0.5, MathfX.SineRemapLerp(0.5f, MathfX.SineRemapEaseType.InOut, 0, 1, 0, 1) },
        { 6, MathUtils.BezierCurveUtils.CubicDerivative(1, 2, 3, 5, 1) },
        { 3, MathUtils.BezierCurveUtils.CubicDerivative(1, 2, 3, 5, 0) },
        { 2.5, VectorX.IntersectionWith(Vector2.Zero, Vector2.UnitX, new Vector2(2.5f, 9), Vector2.UnitY)!.Value.X },
    };

    [Theory]
    [MemberData(nameof(Numbers))]
    public void Maths_and_bit_helpers_give_known_values(double expected, double actual) => Assert.Equal(expected, actual, 1e-5);

    [Theory]
    [InlineData(-1, 0, 2, 1, true)]
    [InlineData(0.2f, 0.2f, 0.3f, 0.3f, true)]
    [InlineData(-1, 0.5f, -0.1f, 0.5f, false)]
    [InlineData(-1, 0, 0, 2, false)]
    public void Segment_and_rectangle_intersection_is_detected(float x0, float y0, float x1, float y1, bool meet) =>
        Assert.Equal(meet, MathfX.IntersectSegmentRectangle(new Vector2(x0, y0), new Vector2(x1, y1), Vector2.Zero, Vector2.One));

    [Fact]
    public void Fixed_containers_keep_their_bounds()
    {
        var array = new ConstArray<string>(3);
        foreach (var item in Abc) array.Add(item);
        array.Add("d");
        Assert.Contains("Array Out of Bounds: Increase Size (a)", Complaints);
        array.RemoveStable("a");
        Assert.Equal(["b", "c"], array.ToArray());
        array.Insert("x", 0);
        array.Remove("x");
        Assert.Equal(["c", "b"], array.ToArray());

        var queue = new ConstQueue<int>(4);
        for (var i = 1; i < 4; i++) queue.Enqueue(i);
        Assert.Equal((1, 2), (queue.Dequeue(), queue.Dequeue()));
        queue.Enqueue(4);
        queue.Enqueue(5);
        Assert.Equal((3, 3, 2), (queue.Length, queue.Peek(), queue.FrontIndex));
        queue.Enqueue(6);
        Assert.False(queue.Any);
    }

    [Fact]
    public void Serialisable_collections_come_back_from_JSON_and_with_a_copied_component()
    {
        var shelf = new GameObject("Shelf").Add<Shelf>();
        shelf.books.UnionWith(Abc);
        shelf.prices.dict["a"] = 3;
        var copy = shelf.GameObject.Copy().Get<Shelf>()!;
        Check(copy.books, copy.prices);
        Check(Json.Read<SerialisableHashSet<string>>(Json.Write(shelf.books))!, Json.Read<SerialisableDictionary<string, int>>(Json.Write(shelf.prices))!);

        void Check(SerialisableHashSet<string> books, SerialisableDictionary<string, int> prices)
        {
            Assert.NotSame(shelf.books, books);
            Assert.Equal(Abc, books.Order());
            Assert.Equal(3, prices.dict["a"]);
        }
    }

    [Fact]
    public void RemoveByName_removes_all_matches_and_destroyed_objects_have_no_name()
    {
        List<GameObject> list = [new("a"), new("b"), new("a")];
        Assert.Null(RemoveByName(list, "a", single: false));
        Assert.Equal("b", Assert.Single(list).Name);
        Assert.True(ContainsName(list, "b"));
        list[0].Destroy();
        Assert.False(ContainsName(list, "b"));
    }

    [Fact]
    public void A_rotation_and_its_negation_average_to_itself()
    {
        var rotation = Maths.FromEuler(10, 20, 30);
        var sum = Vector4.Zero;
        MathUtils.AverageQuaternion(ref sum, rotation, rotation, 1);
        Assert.Equal(0, Maths.Angle(rotation, MathUtils.AverageQuaternion(ref sum, -rotation, rotation, 2)), 0.1f);
    }

    [Fact]
    public void A_cylinder_is_closed_and_faces_outward()
    {
        var mesh = MeshUtils.GetCylinderMesh(8);
        Assert.Same(mesh, MeshUtils.GetCylinderMesh(8));
        Assert.Equal((18, 84), (mesh.Positions.Length, mesh.SubMeshes[0].Length));
        var corners = mesh.SubMeshes[0];
        var volume = 0f;
        for (var i = 0; i < corners.Length; i += 3)
            volume += Vector3.Dot(mesh.Positions[corners[i]], Vector3.Cross(mesh.Positions[corners[i + 1]], mesh.Positions[corners[i + 2]])) / 6;
        Assert.Equal(8 / 2f * MathF.Sin(MathF.Tau / 8) / 4, volume, 1e-4f);
        MeshUtils.WipeAllCachedMeshes();
        Assert.NotSame(mesh, MeshUtils.GetCylinderMesh(8));
    }

    static string[] Shuffled(string[] array)
    {
        ShuffleArray(array);
        return array;
    }

    static string Text(IEnumerable<string?> parts) => string.Concat(parts.Select(static part => part ?? "-"));
}
