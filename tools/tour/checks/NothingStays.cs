using System.Reflection;
using KZ.Content;
using KZ.Core;
using KZ.Data.Loading;
using KZ.Networking.Utils;

namespace KZ.Tour;

/// <summary>Back at the menu there are no more objects, records and subscribers than before the match.</summary>
public sealed class NothingStays : Check
{
    const int MostNamed = 6;
    const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Assembly[] Floors = [typeof(Engine).Assembly, typeof(GameHooks).Assembly, typeof(Catalogue).Assembly];

    Dictionary<string, int> before = [];

    public override void BeforeMatch(Line line) => before = Census();

    public override void AfterMatch(Line line)
    {
        List<string> more =
        [
            .. from entry in Census()
               let surplus = entry.Value - before.GetValueOrDefault(entry.Key)
               where surplus > 0
               select $"{surplus} x {entry.Key}",
        ];
        if (more.Count == 0) return;
        line.Fail($"something stayed: {string.Join(", ", more.Take(MostNamed))}{(more.Count > MostNamed ? $" and {more.Count - MostNamed} more" : "")}");
    }

    /// <summary>Counts the objects that outlive a scene, by name.</summary>
    public static Dictionary<string, int> Census() => Objects().Concat(Records()).Concat(Subscribers()).CountBy(static name => name).ToDictionary();

    /// <summary>The menu is made anew and opens on another page after a match; the loading screen holds another tip each time.</summary>
    static bool Counts(Component thing) =>
        thing.GameObject.Scene != Scenes.Active && !thing.Transform.IsBelow(Global.Instance.LevelLoadSystem!.LoadingScreen!.Transform);

    static IEnumerable<string> Objects() => Find.All<Transform>(inactive: true).Where(Counts).Select(static thing => $"object \"{thing.Name}\"");

    static IEnumerable<string> Records() =>
    [
        .. KZNetUtils.GetAllBruisers().Select(static _ => "record of a bruiser"),
        .. KZNetUtils.GetActiveCrewIDs().Select(static _ => "record of a crew"),
        .. KZNetUtils.GetPlatforms().Select(static _ => "record of a machine"),
        .. NetObjectRegistery.Templates.Select(static template => $"registered template \"{template.Name}\""),
        .. Resources.DebugRawAssets.SelectMany(static item => Enumerable.Repeat($"holder of \"{item.Key}\"", item.References)),
    ];

    /// <summary>Subscribers of all static events, and of the events of all components that outlive a scene.</summary>
    static IEnumerable<string> Subscribers()
    {
        var statics = Floors.SelectMany(static floor => floor.GetTypes())
            .Where(static type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(static type => Listeners(type, null));
        var kept = Find.All<Component>(inactive: true).Where(Counts);
        return statics.Concat(kept.SelectMany(static component => Listeners(component.GetType(), component)));
    }

    /// <summary>Whether a subscriber still exists. Living objects may subscribe at any time, but only once.</summary>
    static bool IsThere(Delegate listener) =>
        listener.Target is null or Voriz.BodyPart { Found: true } || listener.Target is Component owner && owner != null;

    static IEnumerable<string> Listeners(Type? type, object? owner)
    {
        for (; type is not null; type = owner is null ? null : type.BaseType)
            foreach (var field in type.GetFields(Own | (owner is null ? BindingFlags.Static : BindingFlags.Instance)))
            {
                if (!field.FieldType.IsSubclassOf(typeof(Delegate)) || field.GetValue(owner) is not Delegate all) continue;
                // The tour's own subscriptions are not the game's.
                var listeners = all.GetInvocationList().Where(static one => one.Method.Module != typeof(Check).Module).ToList();
                foreach (var one in listeners.Where((one, at) => !IsThere(one) || listeners.IndexOf(one) != at))
                    yield return $"subscriber {one.Method.DeclaringType?.Name}.{one.Method.Name} of {type.Name}.{field.Name}";
            }
    }
}
