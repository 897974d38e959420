using KZ.Online;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;

namespace Skein.Utils;

/// <summary>Writes diagnostic lines into the log, and sends them to clients that want debug texts.</summary>
public static partial class NetUtils
{
    public static void LogDebugMessageInfo(string text, params object?[] arguments)
    {
        LogLV.LogFormatI(text, arguments);
        LogDebugMessage(text, arguments);
        KZConexionDirecta.Diagnostico(Format(text, arguments));
    }

    public static void LogDebugMessageWarn(string text, params object?[] arguments)
    {
        LogLV.LogFormatW(text, arguments);
        LogDebugMessage(text, arguments);
        KZConexionDirecta.Diagnostico(Format(text, arguments));
    }

    public static void LogDebugMessageErro(string text, params object?[] arguments)
    {
        LogLV.LogFormatE(text, arguments);
        LogDebugMessage(text, arguments);
    }

    /// <summary>Writes a line into the diagnostics of network games, if these are on.</summary>
    public static void LogDebugMessageAlways(string text, params object?[] arguments)
    {
        if (KZConexionDirecta.DiagnosticoActivo) KZConexionDirecta.Diagnostico(Format(text, arguments));
    }

    /// <summary>Does nothing, as clients must not see call stacks.</summary>
    public static void LogDebugMessageExc(string text, Exception exception, params object?[] arguments) { }

    /// <summary>Sends a line to the clients that want debug texts.</summary>
    public static void LogDebugMessage(string? text, params object?[] arguments)
    {
        if (text is null) return;
        var debugging = GetConnections().FindAll(static entry => entry.Debug);
        if (debugging.Count == 0) return;
        try
        {
            var line = new NetString(arguments.Length > 0 ? string.Format(text, arguments) : text);
            Model!.SetItem(NetModelKeys.DEBUG_SERVER_MESSAGE, line);
            foreach (var entry in debugging) NetMessenger.Send(entry, MessageCodes.DEBUG_LOG_MESSAGE, line);
        }
        catch (FormatException)
        {
            Log.Error(text);
        }
    }

    /// <summary>The formatted text, or the plain one without matching arguments.</summary>
    static string Format(string text, object?[] arguments)
    {
        try
        {
            return arguments.Length > 0 ? string.Format(text, arguments) : text;
        }
        catch (FormatException)
        {
            return text;
        }
    }
}
