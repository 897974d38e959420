namespace KZ.Zombis;

// Divides a skinned mesh in its current pose among the segments.
partial class KZDesmembrar
{
    static Cutter? cutter;

    /// <summary>Adds each triangle of a skin, in its current pose, to the chunk of the bone with the largest weight.</summary>
    /// <returns>The number of triangles.</returns>
    public static int TrocearPiel(SkinnedRenderer skin, Dictionary<Transform, int> map, Transform?[] anchors, KZTrozo?[] chunks) =>
        skin.Mesh == null || skin.SharedMaterials.Length == 0 ? 0 : (cutter ??= new Cutter()).Cut(skin, map, anchors, chunks);

    /// <summary>Cuts skins. Its buffers are used again for every cut.</summary>
    sealed class Cutter
    {
        readonly Mesh _horneado = new() { Name = "KZ Horneado" };
        readonly List<Vector3> _vNuevo = [], _nNuevo = [];
        readonly List<Vector2> _uvNuevo = [], newUv2 = [];
        readonly List<Colour> newColours = [];
        readonly PropertyBlock _bloque = new();

        /// <summary>The vertex indices of the triangles, for each material slot and segment.</summary>
        readonly List<List<int>[]> _tri = [];

        /// <summary>The segment of each vertex, and its new index in the chunk that is being filled, or -1.</summary>
        int[] segmentOf = [], _remapeo = [];

        Vector3[] _v => _horneado.Positions;
        Vector3[] _n => _horneado.Normals;
        Vector2[] _uv => _horneado.Coordinates;

        public int Cut(SkinnedRenderer skin, Dictionary<Transform, int> map, Transform?[] anchors, KZTrozo?[] chunks)
        {
            skin.Bake(_horneado);
            if (_v.Length == 0) return 0;
            if (_remapeo.Length < _v.Length) (_remapeo, segmentOf) = (new int[_v.Length], new int[_v.Length]);
            var toWorld = Maths.Pose(skin.Transform.DrawnPosition, skin.Transform.DrawnRotation, Vector3.One);

            var bones = Array.ConvertAll(skin.Bones, bone => SegmentoDe(bone, map));
            var weights = skin.Mesh!.Weights;
            for (var i = 0; i < _v.Length; i++)
            {
                var segment = weights.Length == _v.Length && (uint)weights[i].Bone0 < bones.Length ? bones[weights[i].Bone0] : -1;
                segmentOf[i] = segment >= 0 ? segment : Cercano(Vector3.Transform(_v[i], toWorld), anchors);
            }

            var slots = Math.Min(_horneado.SubMeshes.Length, skin.SharedMaterials.Length);
            var triangles = 0;
            for (var slot = 0; slot < slots; slot++) triangles += AssignTriangles(slot);
            skin.GetBlock(_bloque);
            for (var segment = 0; segment < Segmentos; segment++)
            {
                int[] used = [.. Enumerable.Range(0, slots).Where(slot => _tri[slot][segment].Count > 0)];
                if (anchors[segment].Live() is not { } anchor || used.Length == 0) continue;
                List<List<int>> lists = [.. used.Select(slot => _tri[slot][segment])];
                Matrix4x4.Invert(Maths.Pose(anchor.Position, anchor.Rotation, Vector3.One), out var toChunk);
                RemapVertices(lists, toWorld * toChunk);
                Trozo(chunks, segment, anchor).AnadirPiel(_vNuevo, OrNone(_nNuevo), OrNone(_uvNuevo), lists,
                    Array.ConvertAll(used, slot => skin.SharedMaterials[slot]), _bloque, skin.CastsShadows, newUv2, newColours);
            }
            return triangles;
        }

        static List<T>? OrNone<T>(List<T> values) => values.Count > 0 ? values : null;

        /// <summary>
        /// Assigns triangles to segments. A triangle belongs to the segment of two of its vertices, or else to that of the first.
        /// </summary>
        int AssignTriangles(int slot)
        {
            if (slot == _tri.Count) _tri.Add([.. Nombres.Select(static _ => new List<int>())]);
            foreach (var list in _tri[slot]) list.Clear();
            var corners = _horneado.SubMeshes[slot];
            for (var i = 0; i + 2 < corners.Length; i += 3)
            {
                var second = segmentOf[corners[i + 1]];
                _tri[slot][second == segmentOf[corners[i + 2]] ? second : segmentOf[corners[i]]].AddRange(corners.AsSpan(i, 3));
            }
            return corners.Length / 3;
        }

        /// <summary>Collects the vertices that some triangles use, in the chunk's space, and remaps the triangles' indices.</summary>
        void RemapVertices(List<List<int>> lists, in Matrix4x4 toChunk)
        {
            var count = _v.Length;
            var uv2 = _horneado.Coordinates2;
            var colours = _horneado.Colours;
            Array.Fill(_remapeo, -1, 0, count);
            _vNuevo.Clear();
            _nNuevo.Clear();
            _uvNuevo.Clear();
            newUv2.Clear();
            newColours.Clear();
            foreach (var corners in lists)
                for (var i = 0; i < corners.Count; i++)
                {
                    var old = corners[i];
                    if (_remapeo[old] < 0)
                    {
                        _remapeo[old] = _vNuevo.Count;
                        _vNuevo.Add(Vector3.Transform(_v[old], toChunk));
                        if (_n.Length == count) _nNuevo.Add(Maths.Direction(Vector3.TransformNormal(_n[old], toChunk)));
                        if (_uv.Length == count) _uvNuevo.Add(_uv[old]);
                        if (uv2.Length == count) newUv2.Add(uv2[old]);
                        if (colours.Length == count) newColours.Add(colours[old]);
                    }
                    corners[i] = _remapeo[old];
                }
        }
    }
}
