using System.IO;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Quorvex.Records;

/// <summary>
/// Makes the record classes and enumerations from the catalogue, and reports its mistakes at their lines. The names of texts
/// come from the files that hold them.
/// </summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor Mistake =
        new("REC001", "Mistake in the record catalogue", "{0}", "Records", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        context.RegisterSourceOutput(
            context.AdditionalTextsProvider.Where(file => Path.GetFileName(file.Path) == "records.schema"), Generate);

        var texts = context.AdditionalTextsProvider.Where(file => Path.GetExtension(file.Path) == ".json")
            .Select((file, stop) => file.GetText(stop) is { } text ? TextNames.Constants(file.Path, text) : "");
        context.RegisterSourceOutput(texts.Collect(), (output, constants) =>
        {
            // Projects that only analyse have no texts.
            if (constants.Length > 0) output.AddSource("KSGlobalString.g.cs", SourceText.From(TextNames.Class(string.Concat(constants)), Encoding.UTF8));
        });
    }

    private static void Generate(SourceProductionContext context, AdditionalText file)
    {
        var text = file.GetText(context.CancellationToken);
        if (text is null) return;
        var catalogue = SchemaFile.Parse(text.ToString());
        foreach (var error in catalogue.Errors)
            context.ReportDiagnostic(Diagnostic.Create(Mistake, LocationOf(file, text, error.Line), error.Message));

        foreach (var type in catalogue.Enums)
            Add(type.Name, RecordSource.Enum(type));
        foreach (var record in catalogue.Records)
            Add(record.Name, RecordSource.Class(record));
        Add("RecordClasses", RecordSource.Creation(catalogue));

        void Add(string name, string source) => context.AddSource(name + ".g.cs", SourceText.From(source, Encoding.UTF8));
    }

    private static Location LocationOf(AdditionalText file, SourceText text, int line)
    {
        var span = text.Lines[line - 1].Span;
        return Location.Create(file.Path, span, text.Lines.GetLinePositionSpan(span));
    }
}
