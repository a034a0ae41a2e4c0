using Quorvex.Content;

if (args.Length != 2)
{
    Console.Error.WriteLine("usage: ContentBuilder CONTENT-FOLDER OUTPUT-FOLDER");
    return 2;
}
var mistakes = ContentBuild.Run(args[0], args[1]);
foreach (var mistake in mistakes.OrderBy(mistake => mistake.File, StringComparer.Ordinal).ThenBy(mistake => mistake.Line))
    Console.WriteLine(mistake.Report(args[0]));
return mistakes.Count == 0 ? 0 : 1;
