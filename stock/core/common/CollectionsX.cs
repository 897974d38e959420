namespace Lumbervane.Common;

/// <summary>Operations on arrays, lists and sequences. What takes an array leaves it as it is and gives a new one, if nothing else is said.</summary>
public static class CollectionsX
{
    public readonly record struct IndexValuePair<T>(int index, T value);

    public static T[] Generate<T>(int qty) where T : new() => Population(static () => new T(), qty);

    public static T[] Generate<T>(int qty, T initVal)
    {
        var made = new T[qty];
        Array.Fill(made, initVal);
        return made;
    }

    public static List<T> GenerateList<T>(int qty) where T : new()
    {
        var made = new List<T>(qty);
        for (var i = 0; i < qty; i++) made.Add(new T());
        return made;
    }

    /// <summary>The results of a generator, which fills the array from its end.</summary>
    public static T[] Population<T>(Func<T> generator, int qty)
    {
        var made = new T[qty];
        for (var i = qty - 1; i >= 0; i--) made[i] = generator();
        return made;
    }

    public static IEnumerable<T> Sequence<T>(params T[] elements) => elements;

    public static T[] Concat<T>(params T[][] arrays) => [.. arrays.SelectMany(static array => array)];

    public static IEnumerable<T> ConcatArgs<T>(IEnumerable<T> collection, params T[] newMembers) => collection.Concat(newMembers);

    public static T FirstOrDefault<T>(IEnumerable<T> source, Func<T, bool> predicate, T defaultVal) => source.FirstOrDefault(predicate, defaultVal);

    /// <summary>Writes the first match to the destination, or leaves that alone.</summary>
    public static bool TryFirst<T>(IEnumerable<T> source, Func<T, bool> predicate, ref T destination)
    {
        foreach (var element in source)
        {
            if (!predicate(element)) continue;
            destination = element;
            return true;
        }
        return false;
    }

    public static T? FirstOfName<T>(IReadOnlyList<T> list, string name) where T : EngineObject => list.FirstOrDefault(thing => thing.Name == name);

    public static bool ContainsName(IReadOnlyList<GameObject> enumerable, string name) => FirstOfName(enumerable, name) != null;

    /// <summary>The element so many places after a member, wrapping around; a missing member counts as standing before the first.</summary>
    public static T GetValueAtWrappedOffset<T>(IList<T> list, T member, int offset) => list[MathfX.Wrap(list.IndexOf(member) + offset, list.Count)];

    /// <summary>With one more member at an index; -1 is the end.</summary>
    public static T[] InsertValueAtIndex<T>(T[] array, T newMember, int newIndex = -1)
    {
        if (newIndex == -1) newIndex = array.Length;
        return [.. array[..newIndex], newMember, .. array[newIndex..]];
    }

    /// <summary>With new members before the elements of these indices; what stands under no index leaves empty places at the end.</summary>
    public static T[] InsertValuesAtIndices<T>(T[] array, IReadOnlyDictionary<int, T[]> newMembers)
    {
        var result = new T[array.Length + newMembers.Values.Sum(static members => members.Length)];
        var at = 0;
        for (var k = 0; k <= array.Length; k++)
        {
            if (newMembers.TryGetValue(k, out var members))
            {
                members.CopyTo(result, at);
                at += members.Length;
            }
            if (k < array.Length) result[at++] = array[k];
        }
        return result;
    }

    public static T[] RemoveValues<T>(T[] array, T[] values) => Array.FindAll(array, element => !ArrayX.Contains(values, element));

    /// <summary>Without the elements at these positions; -1 names the last one.</summary>
    public static IEnumerable<T> RemoveWithIndices<T>(IEnumerable<T> source, IEnumerable<int> indices)
    {
        var count = source.Count();
        return source.Where((_, position) => !indices.Any(index => MathfX.Wrap(index, count) == position));
    }

    public static IEnumerable<T> RemoveWithIndices<T>(IEnumerable<T> collection, params int[] indices) =>
        RemoveWithIndices(collection, (IEnumerable<int>)indices);

    /// <summary>Takes the first equal element of each given one out of the list.</summary>
    public static void Remove<T>(IList<T> list, params IEnumerable<T>[] ranges)
    {
        foreach (var range in ranges)
            foreach (var element in range) list.Remove(element);
    }

    /// <summary>Takes the first object of that name out of the list and gives it, or takes out all and gives null.</summary>
    public static T? RemoveByName<T>(IList<T> list, string name, bool single) where T : EngineObject
    {
        for (var i = 0; i < list.Count;)
        {
            var thing = list[i];
            if (thing.Name != name)
            {
                i++;
                continue;
            }
            list.RemoveAt(i);
            if (single) return thing;
        }
        return null;
    }

    /// <summary>Writes values over the beginning of an array, as far as both reach.</summary>
    public static void SetValues<T>(T[] array, T[] values) => Array.Copy(values, array, Math.Min(array.Length, values.Length));

    /// <summary>Shuffles in place so that no element stays where it was.</summary>
    public static void ShuffleArray<T>(T[] array) => ArrayX.Shuffle(array);

    /// <summary>The elements in a random order, a new one at each enumeration.</summary>
    public static IEnumerable<T> SimpleShuffle<T>(IEnumerable<T> enumerable) => enumerable.OrderBy(static _ => Dice.Shared.Unit());

    public static void Order<T>(ref T smaller, ref T larger) where T : IComparable<T>
    {
        if (smaller.CompareTo(larger) > 0) (smaller, larger) = (larger, smaller);
    }

    public static void Zip<T1, T2>(IEnumerable<T1> col1, IEnumerable<T2> col2, Action<T1, T2> zipper)
    {
        foreach (var (first, second) in col1.Zip(col2)) zipper(first, second);
    }

    public static IEnumerable<IndexValuePair<T>> ZipWithIndices<T>(IEnumerable<T> enumerable) =>
        enumerable.Select(static (value, index) => new IndexValuePair<T>(index, value));

    /// <summary>A result for every combination; the last sequence changes fastest.</summary>
    public static IEnumerable<TRes> AllPermutationsOf<T1, T2, TRes>(Func<T1, T2, TRes> generate, IEnumerable<T1> col1, IEnumerable<T2> col2) =>
        from a in col1 from b in col2 select generate(a, b);

    public static IEnumerable<TRes> AllPermutationsOf<T1, T2, T3, TRes>(
        Func<T1, T2, T3, TRes> generate, IEnumerable<T1> col1, IEnumerable<T2> col2, IEnumerable<T3> col3) =>
        from a in col1 from b in col2 from c in col3 select generate(a, b, c);

    public static IEnumerable<TRes> AllPermutationsOf<T1, T2, T3, T4, TRes>(
        Func<T1, T2, T3, T4, TRes> generate, IEnumerable<T1> col1, IEnumerable<T2> col2, IEnumerable<T3> col3, IEnumerable<T4> col4) =>
        from a in col1 from b in col2 from c in col3 from d in col4 select generate(a, b, c, d);

    /// <summary>Enumerates what the sequence holds now.</summary>
    public static IEnumerator<T> GetPrecachedEnumerator<T>(IEnumerable<T> enumerable) => ((IEnumerable<T>)enumerable.ToArray()).GetEnumerator();
}
