namespace Toybox;

/// <summary>A symmetric positive definite matrix, stored from each row's first entry to its diagonal, and solved by LDLᵀ.</summary>
sealed class EnvelopeMatrix
{
    readonly List<(int First, int Start)> rows = [];
    double[] entries = [];
    int used;

    /// <summary>About how many multiplications <see cref="Factor"/> takes.</summary>
    public long Cost { get; private set; }

    public void Clear()
    {
        rows.Clear();
        used = 0;
        Cost = 0;
    }

    /// <summary>Adds a row that is zero to the left of a column.</summary>
    public void AddRow(int firstColumn)
    {
        var width = rows.Count - firstColumn + 1;
        rows.Add((firstColumn, used));
        used += width;
        Cost += width * width / 2;
        if (used > entries.Length) Array.Resize(ref entries, used * 2);
    }

    /// <summary>The stored entries of a row; the last one lies on the diagonal.</summary>
    public Span<double> Row(int row) => entries.AsSpan(rows[row].Start, row - rows[row].First + 1);

    /// <summary>Replaces the entries by L, with the reciprocals of D on the diagonal.</summary>
    public void Factor()
    {
        for (var i = 0; i < rows.Count; i++)
        {
            var row = Row(i);
            var first = rows[i].First;
            for (var j = first + 1; j < i; j++)
            {
                var shared = j - Math.Max(first, rows[j].First);
                row[j - first] -= Dot(row.Slice(j - first - shared, shared), Row(j)[^(shared + 1)..^1]);
            }
            var pivot = row[^1];
            for (var j = first; j < i; j++)
            {
                var scaled = row[j - first];
                row[j - first] = scaled * entries[rows[j].Start + j - rows[j].First];
                pivot -= scaled * row[j - first];
            }
            // Redundant rows leave nothing but rounding errors of their pivot.
            row[^1] = 1 / Math.Max(pivot, row[^1] * 1e-6);
        }
    }

    /// <summary>Replaces the right-hand side by the solution. Call <see cref="Factor"/> first.</summary>
    public void Solve(Span<double> values)
    {
        for (var i = 0; i < rows.Count; i++) values[i] -= Dot(Row(i)[..^1], values[rows[i].First..i]);
        for (var i = 0; i < rows.Count; i++) values[i] *= Row(i)[^1];
        for (var i = rows.Count - 1; i > 0; i--)
        {
            var row = Row(i);
            var before = values[rows[i].First..i];
            for (var k = 0; k < before.Length; k++) before[k] -= row[k] * values[i];
        }
    }

    static double Dot(ReadOnlySpan<double> a, ReadOnlySpan<double> b)
    {
        var sum = 0.0;
        for (var k = 0; k < a.Length; k++) sum += a[k] * b[k];
        return sum;
    }
}
