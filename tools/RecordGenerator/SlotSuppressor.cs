using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Quorvex.Records;

/// <summary>The loader fills fields with [Slot], so the compiler need not miss a value for them.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class SlotSuppressor : DiagnosticSuppressor
{
    private static readonly ImmutableArray<SuppressionDescriptor> Suppressed =
        [.. new[] { "CS8618", "CS0649" }.Select(id => new SuppressionDescriptor("SLOT" + id, id, "A template fills the field."))];

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions => Suppressed;

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var diagnostic in context.ReportedDiagnostics)
            // A constructor is blamed for its fields, which then stand among the further places.
            if (diagnostic.AdditionalLocations.Concat([diagnostic.Location]).Any(place => IsSlot(context, place)))
                context.ReportSuppression(Suppression.Create(Suppressed.First(kind => kind.SuppressedDiagnosticId == diagnostic.Id), diagnostic));
    }

    private static bool IsSlot(SuppressionAnalysisContext context, Location place)
    {
        if (place.SourceTree is not { } tree) return false;
        var node = tree.GetRoot(context.CancellationToken).FindNode(place.SourceSpan);
        return context.GetSemanticModel(tree).GetDeclaredSymbol(node, context.CancellationToken) is IFieldSymbol field &&
            field.GetAttributes().Any(attribute => attribute.AttributeClass?.Name == "SlotAttribute");
    }
}
