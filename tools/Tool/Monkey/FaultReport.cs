namespace Lumora.Tool.Monkey;

/// <summary>Writes each new fault of a run into a folder of its own: the script that leads there, the last steps and a picture.</summary>
sealed class FaultReport(string folder, List<string> script)
{
    public const string ScriptFile = "script.txt",
        Heading = "# fault: ";

    const int LastSteps = 20;

    readonly HashSet<string> known = [];

    public int Count => known.Count;

    /// <param name="steps">How much of the script leads there; the search for a way on, which comes after, says nothing more.</param>
    public void Tell(RecordedClient client, Fault fault, int steps = int.MaxValue)
    {
        if (!known.Add(fault.Key))
            return;
        var (place, way) = (Path.Combine(folder, $"{known.Count}"), script.Take(steps).ToList());
        Directory.CreateDirectory(place);
        File.WriteAllLines(Path.Combine(place, ScriptFile), [Heading + fault.Key, .. way]);
        File.WriteAllLines(
            Path.Combine(place, "fault.txt"),
            [fault.Key, fault.Details, $"{client.Name}, after {client.Played:0} s. The last steps:", .. way.TakeLast(LastSteps)]
        );
        File.WriteAllBytes(Path.Combine(place, "picture.png"), client.Picture());
        Console.Error.WriteLine($"{fault.Key}\t{place}");
    }
}
