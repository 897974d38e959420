/*
 * Lays four arrangements of spawn points on four mats and lets the server's spawn manager place
 * eight bruisers on each. Fill builds a mat, gives its points a group number and schedules Spawn,
 * which asks the manager for points of that group only. The group number is thus what keeps the
 * mats apart, and it must be the same on the points and in the request.
 */
using KZ.Content;
using KZ.Data;
using KZ.Data.Loading;
using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using Skein.Utils;
using Voriz;
using static KZ.Content.SpawnPoints;

namespace KZ.Show;

/// <summary>Each kind of spawn point on a mat of its own, filled by the server's spawn manager.</summary>
public sealed class SpawnsScene : GameScene
{
    const int Bruisers = 8;
    /// <summary>
    /// The mats' centres lie twice Apart, 7.8, from each other, which leaves a gap of 0.4 between
    /// mats 7.4 wide.
    /// </summary>
    const float Mat = 7.4f, Apart = 3.9f;

    public override string Name => "spawns";
    public override string Shows => "eight bruisers each on single points, a circle, an arc and two crew points; the toys to drop in front";

    public override void Build()
    {
        Sun(Colour.White, 1.2f);
        Look(new Vector3(0, 16, -20), new Vector3(0, 0, -2.6f), 36);
        new GameObject("Interactions").Add<InteractableObjectManager>();
        var spawns = new GameObject("Spawns").Add<KZServerSpawnManager>();

        // Eight crews for eight bruisers put each in a crew of its own. The turn of 22.5 is half
        // of the 45 degrees between eight points.
        Fill(0, new(-Apart, 0, Apart), crews: 8, static at => Ring(Start, Bruisers, at, new Vector2(3, 2.2f), turn: 22.5f));
        Fill(1, new(Apart, 0, Apart), crews: 8, static at => [Circle(Start, at, 2.6f)]);
        Fill(2, new(-Apart, 0, -Apart), crews: 2,
            static at => [Circle(Start, at - Vector3.UnitZ, 3, 0.5f, at - Vector3.UnitZ - Vector3.UnitX)]);
        Fill(3, new(Apart, 0, -Apart), crews: 2, static at => [Crew(at - 1.6f * Vector3.UnitX, at), Crew(at + 1.6f * Vector3.UnitX, at)]);
        LayToys(new Vector3(0, 0, -9.2f));

        void Fill(int group, Vector3 at, int crews, Func<Vector3, KZSpawnPoint[]> lay)
        {
            // Half the thickness below the given height, so the top of the mat lies at the height
            // of the points.
            PhysicsParts.Fixed("Mat", at - 0.25f * Vector3.UnitY, new Vector3(Mat, 0.5f, Mat), new Colour(0.72f, 0.8f, 0.68f));
            foreach (var point in lay(at))
            {
                point.GroupIndex = group;
                // In a match a circle counts the players itself.
                if (point is KZSpawnCircle circle) circle.Setup(Bruisers);
            }
            // The zero delay takes the spawning out of Build.
            spawns.Later(() => Spawn(spawns, group, crews), 0);
        }
    }

    static void LayToys(Vector3 at)
    {
        PhysicsParts.Fixed("Shelf", at - 0.25f * Vector3.UnitY, new Vector3(15.2f, 0.5f, 2.2f), new Colour(0.72f, 0.8f, 0.68f));
        ReadOnlySpan<float> places = [-6.6f, -5.4f, -3.9f, -2.2f, 0.5f, 3.1f, 4.5f, 5.7f];
        // The loop below takes the first eight of these, one for each place, so the table must
        // hold at least eight objects.
        var toys = Array.FindAll(Toys.Spawnables, static one => one.Type == SpawnType.Object);
        for (var i = 0; i < places.Length; i++)
            toys[i].Item!.Instantiate(at + toys[i].Offset + new Vector3(places[i], 0, 0), Maths.FromEuler(0, 15, 0));
    }

    static void Spawn(KZServerSpawnManager spawns, int group, int crews)
    {
        // With two crews the players alternate 0, 1, 0, 1. ToList matters: a lazy query would make
        // new bruisers for the loop, other than those the layout was prepared for.
        var bruisers = Enumerable.Range(0, Bruisers).Select(player => new NetBruiser { CrewId = player % crews }).ToList();
        spawns.PrepSpawnLayout(bruisers);
        foreach (var bruiser in bruisers)
        {
            var request = new SpawnParams();
            request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TYPE, Start);
            request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_GROUP, group);
            request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TEAM, bruiser.CrewId);
            var point = spawns.RetrieveSpawnPointForPlayer(bruiser, request)!;
            var actor = KZNetUtils.LoadPlayerPrefab()!.Instantiate(point.Position, point.Rotation)!.Get<Actor>()!;
            actor.primaryColor = ColorCacheHandler.GetColourAtIndex(bruiser.CrewId).PlayerColour;
        }
    }
}
