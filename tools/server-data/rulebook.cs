#!/usr/bin/env dotnet
#:property PublishAot=false
#:include RulePages.cs
#:include RulebookTexts.cs
#:include PatternLists.cs
#:include ExampleHand.cs
#:include ServerTables.cs
#:project ../../src/TableServer/TableServer.csproj
// Writes what players read about the scoring patterns: the lists that the client downloads and the pages of the rule window, with
// their built-in copy. Run it after a change of patterns.txt, RulebookTexts.cs or the rules: dotnet run tools/server-data/rulebook.cs
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

var format = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
var place = new DirectoryInfo(Environment.CurrentDirectory);
while (place is not null && !File.Exists(Path.Combine(place.FullName, "Lumora.slnx")))
    place = place.Parent;
var assets = Path.Combine(place?.FullName ?? throw new DirectoryNotFoundException("Run this inside the repository."), "assets");

var pages = RulePages.All();
Write("fan_config", PatternLists.OfForms());
Write("crazy_fan_config", PatternLists.OfUnlimitedGames());
Write("game_rule_config", pages);
File.WriteAllText(
    Path.Combine(assets, "config", "ruleData.json"),
    new JsonObject { ["friendconfig"] = RulePages.BuiltIn(pages).ToJsonString(format) }.ToJsonString(format) + "\n"
);

void Write(string name, JsonArray rows)
{
    var lines = rows.Select(row => "  " + row!.ToJsonString(format));
    File.WriteAllText(Path.Combine(assets, "server", name + ".json"), "[\n" + string.Join(",\n", lines) + "\n]\n");
    Console.WriteLine($"{name}: {rows.Count}");
}
