/*
 * Tests the platform layer: voice, pictures, content settings, saved statistics, the bridge,
 * server records and age ratings. Voice and Pictures are small classes derived from the platform's
 * bases, which open just enough of them to be driven and watched. Tests that need a web server use
 * Serve, which answers one request on loopback and hands back its header, and Await, which limits
 * the wait for a task. Errors that a test provokes are announced with Expect or counted in
 * Complaints.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using CcdConfiguration;
using Lumbervane.Platform.Systems.Storage;
using LV.CorePlatform;
using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.LVPlatform;
using LV.CorePlatform.Server;
using LV.CorePlatform.Utils.Data;
using static LV.CorePlatform.Utils.Data.PlatformAgeRatingDatabase;

namespace Tests.game.platform;

/// <summary>A small back-end, built on the bases as a real one would be.</summary>
public sealed class BackEndTests : PlatformTest
{
    const ulong Talker = 7;

    sealed class Voice : BaseVoiceManager
    {
        /// <summary>
        /// Set when the base first asks for a recording, so the test can wait for the voice thread
        /// without polling.
        /// </summary>
        public readonly ManualResetEventSlim Recorded = new();

        protected override void OnCreated() => _Manager = BasePlatformManager.Instance;
        protected override void RecordAndSendVoice() => Recorded.Set();

        protected override void SetUpVoice(ref VoiceConnection newVoice)
        {
            newVoice.voiceFrequancy = 16000;
            newVoice.voiceSampleLenght = 16000;
            newVoice.voiceBufferReadSize = 64000;
        }
    }

    sealed class Pictures : BaseImageLoading
    {
        public Texture Load(BaseUserInfo user, string address)
        {
            Texture? texture = null;
            StartLoadingImage(ref texture, address);
            // Entered after the call, because the texture that serves as key is only made there.
            // Busy stays true until the base has taken the entry out.
            _LoadingImages[texture!] = user;
            return texture!;
        }

        public bool Busy => _LoadingImages.Count > 0;
    }

    [Fact]
    public void A_talker_is_heard_in_the_mix_unless_muted_also_one_who_came_while_all_were()
    {
        var voice = new GameObject("Voice").Add<Voice>();
        // Must come before the talker is added: the test is about one who joins while all are
        // muted and is heard once that ends.
        voice.DefaultMute = true;
        voice.ConnectionAdd(Talker);
        voice.ConnectionAdd(Manager.GetUserID.GetAsUlong());
        // Two were added but one is counted: the local user's own ID doesn't make a connection.
        Assert.Equal((1, 0f), (voice.TotalConnectedUsers, Speak()));
        voice.DefaultMute = false;
        Assert.Equal(0.5f, Speak(), 0.01f);
        voice.ConnectionMute(Talker, true);
        Assert.Equal(0, Speak());

        voice.StartVoiceThread();
        Assert.True(voice.Recorded.Wait(TimeSpan.FromSeconds(30)));
        voice.WaitForVoiceThreadEnd();
        Assert.False(voice.RunningThread);

        // A tenth of a second at half scale, in a packet that claims to be far longer.
        float Speak()
        {
            // Lets the sound of an earlier call, a tenth of a second long, run out first.
            Seconds(0.3);
            // Each pair of bytes 0 and 64 is the sample 64 * 256 = 16384, half of 32768. The 3200
            // bytes are 1600 samples, a tenth of a second at 16000.
            voice.VoiceDataMessage(Talker, [.. Enumerable.Range(0, 3200).Select(static i => (byte)(i % 2 * 64))], int.MaxValue);
            // Short enough that the sound is still playing when the last frame is read.
            Seconds(0.06);
            return Sound.LastFrame[^1];
        }
    }

    [Theory]
    [InlineData(200, true, true)]
    [InlineData(200, false, false)]
    [InlineData(404, true, false)]
    public void Only_a_whole_picture_is_shown_and_announced_and_it_gets_no_token(int status, bool whole, bool arrives)
    {
        // A token is configured, so its absence from the request below means something.
        new CcdConfigInitialization().Initialize("", """{ "AccessToken": "secret" }""");
        var file = Path.Combine(Application.UserFolder, "face.png");
        new Picture(3, 2, [.. Enumerable.Repeat((byte)255, 24)]).Save(file);
        // The cut picture is served with a length of 30 that matches its body, so the reply itself
        // is complete and only decoding can show that the picture isn't.
        var (address, request) = Serve(status, File.ReadAllBytes(file)[..(whole ? ^0 : 30)]);
        var announced = 0;
        PlatformEvents.OnUserPictureLoadedEvent += _ => announced++;

        var pictures = new GameObject("Pictures").Add<Pictures>();
        var texture = pictures.Load(new BaseUserInfo(Talker, PlatformKeys.None, ""), address);
        Assert.True(SpinWait.SpinUntil(Settled, TimeSpan.FromSeconds(30)));
        Assert.Equal(arrives ? (3, 1f, 1, 0) : (64, 0f, 0, 1), (texture.Width, texture.GetPixel(2, 1).R, announced, Complaints.Count));
        Assert.DoesNotContain("Authorization", Await(request));

        bool Settled()
        {
            // Loading moves on with the frames, so the wait has to run them itself.
            Frames(1);
            return !pictures.Busy;
        }
    }

    [Fact]
    public void Options_overrule_the_catalogue_and_the_token_signs_content_requests_but_is_never_logged()
    {
        var lines = new StringBuilder();
        // Each option takes the next word as its value, even one that looks like an option, so the
        // environment becomes "--CcdBucket" while the bucket is still "toys". The badge comes
        // last, without a value, and is left to the catalogue.
        Restart("-CcdEnvironment", "--CcdBucket", "toys", "-CcdAccessToken", "secret", "-CcdBadge");
        Log.Filter = null;
        // Listening starts before the parser is reset, so that what it logs on reading the options
        // again is caught.
        Log.Written += line => lines.Append(line.Text);
        CommandLineParser.ResetStatics();
        Assert.True(CommandLineParser.Instance.KeyExists("-CcdAccessToken"));
        Assert.Contains("-CcdAccessToken", lines.ToString());
        Assert.DoesNotContain("secret", lines.ToString());

        new CcdConfigInitialization().InitializeAsync("", """{ "Bucket": "old", "Badge": "latest" }""");
        Frames(1);
        Assert.Equal(("--CcdBucket", "toys", "latest"), (CcdRuntimeConfig.Environment, CcdRuntimeConfig.Bucket, CcdRuntimeConfig.Badge));
        var (address, request) = Serve(200, [1]);
        Assert.Equal([1], Await(Downloads.FetchContent(address)));
        Assert.Contains("Authorization: Basic OnNlY3JldA==", Await(request));
    }

    [Fact]
    public void Statistics_survive_a_restart_and_the_256th_is_refused()
    {
        Expect("no room for another statistic");
        var stats = new GameObject("Stats").Add<SystemStats>();
        stats.SetStat("wins", 2.7f);
        Assert.True(stats.Dirty);
        stats.WriteStats();
        // Nothing may be saved before the statistics have been read, or an early write could
        // replace the stored ones.
        Assert.Equal(0, Manager.Loaded("Statistics"));

        stats.ReadStats(null);
        // With "wins" there are 256 names for 255 places, so "throws 255" is the one refused.
        for (var i = 1; i <= 255; i++) stats.AddStat($"throws {i}", i);
        stats.WriteStats();
        StartAgain();
        Manager.LoadSavedData(["Statistics"]);
        Until(static () => Manager.Loaded("Statistics") > 0);
        Manager.Load("Statistics", out byte[]? file);
        stats = new GameObject("Stats").Add<SystemStats>();
        stats.ReadStats(file);
        // "wins" was set to 2.7 and comes back as 2. The refused one reads as 0, and reading a
        // file doesn't make the statistics dirty.
        Assert.Equal((2f, 254f, 0f, false), (stats.GetStat("wins"), stats.GetStat("throws 254"), stats.GetStat("throws 255"), stats.Dirty));
    }

    [Fact]
    public void The_bridge_answers_every_operation_and_completes_a_back_ends_load()
    {
        Restart();
        var bridge = new GameObject("Bridge").Add<LVtoCorePlatform>();
        bridge.Enabled = true;
        var loaded = false;
        PlatformEvents.OnLoadLocalCompleteEvent += () => loaded = true;
        bridge.LoadSavedData(["hat"]);
        bridge.Storage.LoadComplete(new MultiStorageTask { Files = ["hat", "none"], Data = [[1, 2], null] });
        // The file without data isn't counted as loaded, so of the two only "hat" remains.
        Assert.Equal((true, 2, 1), (loaded, bridge.Loaded("hat"), bridge.Loaded()!.Length));

        // Inherited methods are left out; those the bridge declares itself are each called once.
        var forwarded = typeof(LVtoCorePlatform).GetMethods().Where(static method => method.DeclaringType == typeof(LVtoCorePlatform));
        // Invoke turns null into the default for value types, so any signature can be called. A
        // method that throws fails the test.
        foreach (var method in forwarded)
            method.Invoke(bridge, [.. method.GetParameters().Select(static parameter => parameter.ParameterType == typeof(string) ? "hat" : null)]);
        Frames(1);
    }

    [Fact]
    public void A_server_record_full_of_unknown_platforms_is_one_error_line()
    {
        Expect("failed to parse platformIndex");
        var record = new ServerInfo { Players = [.. Enumerable.Repeat(new BaseUserInfo(1, PlatformKeys.Max, ""), 500)] };
        new ServerInfo().ApplyData(new DataReader(record.CopyMessage()));
        // All 500 players have a platform that can't be parsed, but the log must not get a line
        // for each.
        Assert.Single(Complaints);
    }

    /// <summary>
    /// An unknown label, such as 15 on the first board, gives -1 for both. An unknown board has no
    /// age but still gets level 11, so whether there is a publish level follows the age.
    /// </summary>
    [Theory]
    [InlineData("pegi", "12", 12, 5)]
    [InlineData("PEGI", "15", -1, -1)]
    [InlineData("esrb", "e 10+", 10, 4)]
    [InlineData("Pegi (portugal)", "4", 4, 2)]
    [InlineData("CERO", "STATISTICAL", 0, 3)]
    [InlineData("Nowhere", "12", -1, 11)]
    public void A_label_has_its_age_and_level_in_any_case(string board, string label, int age, int level) =>
        Assert.Equal((age, level, age >= 0), (GetBoardAge(board, label), GetSonyLevelAge(board, label), HasPublishLevel(board, label)));

    /// <summary>
    /// Blocks without running frames, so it suits only tasks that can finish without them.
    /// </summary>
    static T Await<T>(Task<T> task) => task.WaitAsync(TimeSpan.FromSeconds(30)).Result;

    /// <summary>Answers one request on loopback, and gives what was asked.</summary>
    static (string Address, Task<string> Request) Serve(int status, byte[] body)
    {
        // Port 0 lets the system choose a free one, which can be read from the endpoint only after
        // Start.
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ($"http://{listener.LocalEndpoint}/file", Task.Run(async () =>
        {
            using (listener)
            {
                using var client = await listener.AcceptTcpClientAsync();
                var (reader, request) = (new StreamReader(client.GetStream()), "");
                while (await reader.ReadLineAsync() is { Length: > 0 } line) request += line + "\n";
                client.GetStream().Write([.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status} So\r\nContent-Length: {body.Length}\r\n\r\n"), .. body]);
                return request;
            }
        }));
    }
}
