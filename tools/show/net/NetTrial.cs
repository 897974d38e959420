using System.Globalization;
using Skein.StateSync.Routers;

namespace KZ.Show;

/// <summary>The stage on which two machines of one session are compared: bruisers who run about, and crates in their way.</summary>
public static class NetTrial
{
    public const string Scene = "net-trial";
    public const int Port = 5999, Bruisers = 8, Crates = 20;

    /// <summary>Model keys through which the host tells its clients about the trial.</summary>
    public const string StateKey = "TRIAL", Record = "record", End = "end";

    public const float Side = 9;

    public static void Register() => new Content.StageRow(Scene, Build).Register();

    /// <summary>The value after an option on the command line.</summary>
    public static string? Text(string option)
    {
        var arguments = Application.Arguments;
        for (var i = 0; i + 1 < arguments.Count; i++)
            if (arguments[i] == option) return arguments[i + 1];
        return null;
    }

    public static float Number(string option, float otherwise = 0) =>
        Text(option) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    static void Build()
    {
        PhysicsParts.View(new Vector3(0, 7, -9), new Vector3(0, 0, -0.5f));
        PhysicsParts.Ground(Side);
        for (var i = 0; i < 4; i++)
        {
            var along = i % 2 == 0;
            var out_ = (i < 2 ? 1 : -1) * (Side + 0.3f) / 2;
            PhysicsParts.Fixed("Wall", new Vector3(along ? out_ : 0, 0.4f, along ? 0 : out_), along ? new(0.3f, 1.8f, Side) : new(Side, 1.8f, 0.3f));
        }
        new GameObject("Interactions").Add<InteractableObjectManager>();
        new GameObject("Cube").Add<Skein.CubeTest>();
        for (var i = 0; i < Crates; i++)
        {
            var crate = PhysicsParts.Box("Crate", new Vector3(i % 5 * 1.4f - 2.8f, 0.3f, i / 5 * 1.4f - 2.1f), new Vector3(0.5f), 8);
            crate.GameObject.Add<RigidbodySyncRouter>();
        }
    }
}
