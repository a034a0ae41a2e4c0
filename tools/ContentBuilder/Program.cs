using Quorvex.Content;

if (args is not ([_, _] or [_, _, "--check", _] or [_, _, "--check", _, "--sheet", _] or [_, _, "--check", _, "--sheet", _, _]))
{
    Console.Error.WriteLine("""
        usage: ContentBuilder CONTENT-FOLDER OUTPUT-FOLDER                   checks and packs the content
               ContentBuilder CONTENT-FOLDER OUTPUT-FOLDER --check PROGRAM   checks the packed templates with the classes of Game.dll;
                                                                             --sheet FILE.png draws all screens too, in
                                                                             English or, for instance, in de_dd
        """);
    return 2;
}
var mistakes = args.Length == 2 ? ContentBuild.Run(args[0], args[1]) : TemplateChecker.Run(args[1], args[3], args.ElementAtOrDefault(5), args.ElementAtOrDefault(6) ?? "en_us");
foreach (var mistake in mistakes.OrderBy(mistake => mistake.File, StringComparer.Ordinal).ThenBy(mistake => mistake.Line))
    Console.WriteLine(mistake.Report(args[0]));
foreach (var warning in mistakes.Warnings)
    Console.WriteLine(warning.Report(args[0], "warning"));
return mistakes.Count == 0 ? 0 : 1;
