using System.Net;

namespace Lumbervane.Common;

/// <summary>Small operations that have no other home.</summary>
public static class Misc
{
    public static void CopyTo(Stream input, Stream output, byte[] buffer)
    {
        for (int read; (read = input.Read(buffer, 0, buffer.Length)) > 0;) output.Write(buffer, 0, read);
    }

    /// <summary>Gives a mesh another's name, vertices and triangles; it shares no array with it.</summary>
    public static void MeshDeepCopy(Mesh destMesh, Mesh srcMesh)
    {
        destMesh.Name = srcMesh.Name;
        destMesh.Clear();
        destMesh.Positions = [.. srcMesh.Positions];
        destMesh.Normals = [.. srcMesh.Normals];
        destMesh.Tangents = [.. srcMesh.Tangents];
        (destMesh.Coordinates, destMesh.Coordinates2) = ([.. srcMesh.Coordinates], [.. srcMesh.Coordinates2]);
        (destMesh.Coordinates3, destMesh.Coordinates4) = ([.. srcMesh.Coordinates3], [.. srcMesh.Coordinates4]);
        destMesh.Colours = [.. srcMesh.Colours];
        destMesh.PackedColours = [.. srcMesh.PackedColours];
        destMesh.Own = [.. srcMesh.Own];
        destMesh.SubMeshes = Array.ConvertAll(srcMesh.SubMeshes, static triangles => triangles.ToArray());
        (destMesh.Weights, destMesh.Bounds) = ([.. srcMesh.Weights], srcMesh.Bounds);
        destMesh.Changed();
    }

    /// <summary>A server that refuses gets a warning, unless it says that the folder exists.</summary>
    public static void TryMakeFTPFolder(string url)
    {
        try
        {
            FtpRequest(url, WebRequestMethods.Ftp.MakeDirectory).GetResponse().Dispose();
        }
        catch (WebException error)
        {
            using var response = error.Response as FtpWebResponse;
            var reason = response?.StatusDescription?.Trim() is { Length: > 0 } status ? status : error.Message;
            if (!reason.Contains("already exists", StringComparison.OrdinalIgnoreCase)) Log.Warning($"An FTP folder was not made: {reason}");
        }
    }

    /// <summary>Blocks until the server has the file; errors are passed on.</summary>
    public static void TryCopyLocalFileToFTP(string path, string url)
    {
        var request = FtpRequest(url, WebRequestMethods.Ftp.UploadFile);
        var bytes = File.ReadAllBytes(path);
        request.ContentLength = bytes.Length;
        using (var upload = request.GetRequestStream()) upload.Write(bytes);
        request.GetResponse().Dispose();
    }

    /// <summary>Only gives the path in the content folder; nothing is extracted.</summary>
    public static string ExtractStreamingAssetsToDataPath(string filepathInStreamingAssets) =>
        $"{Application.ContentFolder}/{filepathInStreamingAssets}";

    /// <summary>By identity.</summary>
    public static bool IsOneOf<T>(this T tThis, params ReadOnlySpan<T> tParams) where T : class?
    {
        foreach (var other in tParams)
            if (ReferenceEquals(tThis, other)) return true;
        return false;
    }

    public static T? OrIfNull<T>(this T? objA, T? objB) where T : EngineObject => objA != null ? objA : objB;

    /// <summary>Stores a value in a variable, and gives what was there.</summary>
    public static T PushTo<T>(T lt, ref T rt)
    {
        Swap(ref lt, ref rt);
        return lt;
    }

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    // Another scheme would reach local files or the web, and a line break would add commands of its own.
    static FtpWebRequest FtpRequest(string url, string command)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme != Uri.UriSchemeFtp
            || Uri.UnescapeDataString(url).AsSpan().ContainsAny('\r', '\n'))
            throw new ArgumentException("The address must begin with \"ftp:\" and hold no line break.", nameof(url));
#pragma warning disable SYSLIB0014 // The framework has no other FTP client.
        var request = (FtpWebRequest)WebRequest.Create(address);
#pragma warning restore SYSLIB0014
        request.Method = command;
        request.UseBinary = true;
        request.ReadWriteTimeout = 1000;
        request.KeepAlive = false;
        request.Credentials = new NetworkCredential("anonymous", "");
        return request;
    }
}
