// Stands in for an outside program in tests. It notes its process id and arguments, and then does as FAKE_CLIENT_DOES says.
using System.Text.Json;

var record = Environment.GetEnvironmentVariable("FAKE_CLIENT_RECORD")!;
File.WriteAllText(record + ".new", JsonSerializer.Serialize<string[]>([$"{Environment.ProcessId}", .. args]));
File.Move(record + ".new", record, overwrite: true);

// Like a question for a password.
Console.In.ReadToEnd();
switch (Environment.GetEnvironmentVariable("FAKE_CLIENT_DOES"))
{
    case "flood":
        Console.Error.Write(new string('e', 1 << 20));
        Console.Out.Write(new string('o', 1 << 20));
        return 0;
    case "fail":
        Console.Error.WriteLine("not a working copy");
        return 1;
    case "hang":
        Thread.Sleep(TimeSpan.FromMinutes(2));
        return 0;
    case var answer:
        Console.Out.Write(answer);
        return 0;
}
