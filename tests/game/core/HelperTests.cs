using System.Net;
using System.Net.Sockets;
using Lumbervane.Common;

namespace Tests.game.core;

public sealed class HelperTests : EngineTest
{
    [Fact]
    public void Texts_and_paths_are_built_as_promised()
    {
        var c = new GameObject("c", new GameObject("b", new GameObject("a").Transform).Transform);
        c.Transform.Parent!.GameObject.Add<AnimationRoot>();
        var column = new StringWriter();
        column.WriteFixed(4, "abcdef");
        column.WriteFixed(4, "{0}", 12);
        Assert.Throws<ArgumentOutOfRangeException>(static () => Paths.Make("a", new string('x', 600)));
        (string Expected, string? Got)[] cases =
        [
            ("a/b/c", Paths.Make("a", "b", "c")),
            ("ac", Paths.Make("a", null, "c", "")),
            ("/a/b", Paths.GetScenePath(c, includeSelf: false)),
            ("", Paths.GetScenePath(c.Transform.Root.GameObject, includeSelf: false)),
            ("c", Paths.GetAnimationPath(c)),
            ("aaa bbb \nccc", "aaa bbb ccc".StringSplitIntoLines(7)),
            ("a \nlongword \nb", "a longword b".StringSplitIntoLines(3)),
            ("value", "key=value".RemoveUpToChar('=', includeChar: true)),
            ("Dictionary<String, List<Int32>[,]>", typeof(Dictionary<string, List<int>[,]>).PrettyName()),
            ("abcd12  ", column.ToString()),
        ];
        Assert.All(cases, static row => Assert.Equal(row.Expected, row.Got));
    }

    [Fact]
    public void Grid_steps_and_angles_give_the_expected_vectors()
    {
        static Vector2 Of(v2i step) => new(step.x, step.y);
        (Vector2 Expected, Vector2 Got)[] cases =
        [
            (new(3, -1), Of(new v2i(7, -3) / 2)),
            (new(0, 0), Of(new v2i(7, -3) / 0)),
            (new(0, 0), Of(v2i.Normalize(new v2i(3, 4)))),
            (new(-2, -2), Of(new v2i(-3, -4).SimpleClamped(2.5f))),
            (new(1, 0), Of(v2i.DirectionXZ(new Vector3(0.5f, 0, -0.2f)))),
            (new(0, 2), Of(v2i.one + OctDir.UpLeft)),
            (new(0, -1), ComplexAngle.cwQuarter * Vector2.UnitX),
            (new(0, 1), ComplexAngle.Slerp(ComplexAngle.zero, ComplexAngle.cwHalf, 0.5f).direction),
            (new(MathF.PI / 2, 0), new(ComplexAngle.GetEulerBetween(ComplexAngle.zero, ComplexAngle.cwQuarter), 0)),
            (new(6, 8), new Rect(0, 0, 4, 4).ExpandedFromCenterBy(new(2, 4)).Max),
            (new(9, 1), RectX.LerpPosition(new Rect(0, 0, 2, 2), new Vector2(10, 2), 3).Min),
            (new(0, 0), ComplexAngle.FromVec(new Vector2(1e-6f, 0)).direction),
        ];
        Assert.All(cases, static row => Assert.True(Vector2.Distance(row.Expected, row.Got) < 1e-5f, $"{row.Got} is not {row.Expected}"));
    }

    [Fact]
    public void A_callback_that_queues_itself_waits_for_the_next_update()
    {
        var (queue, calls) = (new AnimFuncQueue(2), 0);
        queue.Queue(Again, 0);
        queue.Update(1);
        Assert.Equal(1, calls);

        void Again()
        {
            if (++calls < 5) queue.Queue(Again, 0.1f);
        }
    }

    [Fact]
    public void A_token_fills_the_places_that_it_has_parameters_for_and_leaves_their_braces()
    {
        Languages.GetTable(Languages.Texts).Set("WINS", "{0} wins{1}");
        Assert.Equal("Bob wins{1}", KZ.Utils.KZUtils.StringConvert("<WINS:Bob>"));
        Assert.Equal("{1} wins!", KZ.Utils.KZUtils.StringConvert("<WINS:{1}:!>"));
    }

    [Theory]
    [InlineData("file:///tmp/x")]
    [InlineData("http://127.0.0.1/x")]
    [InlineData("ftp://127.0.0.1/x%0D%0ADELE y")]
    public void Only_a_plain_ftp_address_is_taken(string url) => Assert.Throws<ArgumentException>(() => Misc.TryMakeFTPFolder(url));

    [Fact]
    public void A_file_reaches_an_ftp_server_and_only_a_real_refusal_of_a_folder_is_warned_of()
    {
        using var server = new FtpServer();
        var file = Path.Combine(Application.UserFolder, "note.txt");
        Files.Replace(file, "hello");
        Misc.TryMakeFTPFolder(server.Address + "old");
        Assert.Empty(Complaints);
        Misc.TryMakeFTPFolder(server.Address + "forbidden");
        Assert.Single(Complaints);
        Misc.TryCopyLocalFileToFTP(file, server.Address + "note.txt");
        Assert.Equal("hello", server.Stored);
    }

    sealed class FtpServer : IDisposable
    {
        readonly TcpListener control = new(IPAddress.Loopback, 0), data = new(IPAddress.Loopback, 0);

        public FtpServer()
        {
            control.Start();
            data.Start();
            Task.Factory.StartNew(() =>
            {
                for (var visit = 0; visit < 3; visit++) Serve();
            }, TaskCreationOptions.LongRunning);
        }

        public string Address => $"ftp://{control.LocalEndpoint}/";
        public string? Stored { get; private set; }

        public void Dispose()
        {
            control.Dispose();
            data.Dispose();
        }

        void Serve()
        {
            using var client = control.AcceptTcpClient();
            var (lines, answers) = (new StreamReader(client.GetStream()), new StreamWriter(client.GetStream()) { AutoFlush = true, NewLine = "\r\n" });
            var port = ((IPEndPoint)data.LocalEndpoint).Port;
            answers.WriteLine("220 Ready");
            while (lines.ReadLine()?.Split(' ') is { } words)
            {
                if (words[0] == "STOR")
                {
                    answers.WriteLine("150 Send it");
                    using var upload = data.AcceptTcpClient();
                    Stored = new StreamReader(upload.GetStream()).ReadToEnd();
                }
                answers.WriteLine(words switch
                {
                    ["USER", _] => "230 Welcome",
                    ["PWD"] => "257 \"/\"",
                    ["PASV"] => $"227 Passive (127,0,0,1,{port / 256},{port % 256})",
                    ["MKD", "old"] => "550 It already exists",
                    ["MKD", _] => "550 Not allowed",
                    ["STOR", _] => "226 Done",
                    ["QUIT"] => "221 Bye",
                    _ => "200 Fine",
                });
            }
        }
    }
}
