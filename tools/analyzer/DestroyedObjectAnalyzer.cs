/*
 * Warns where a null test compares only the reference of a value whose type derives from
 * Toybox.EngineObject. Initialize looks that type up once per compilation and hands it to Check,
 * which runs for each matching operation. Check picks the tested value, for patterns by letting
 * Subject climb the tree, and reports it unless Derives or IsFresh rules it out.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Toybox.Analyzer;

/// <summary>A destroyed engine object equals null only through the overloaded operators. This refuses the null tests that bypass them.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedObjectAnalyzer : DiagnosticAnalyzer
{
    /// <summary>
    /// Check fills the message: {0} is the syntax found, {1} the type's name and {2} the
    /// replacement.
    /// </summary>
    static readonly DiagnosticDescriptor Rule = new(
        "TOY001",
        "A null test that lets a destroyed engine object through",
        "{0} takes a destroyed {1} for a live one: write {2} instead",
        "Reliability",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        // Check can run on several threads at once, so it must keep no mutable state; all it needs
        // comes in as arguments.
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(static start =>
        {
            // Without this type in the compilation no action is registered, so the analyzer stays
            // silent.
            if (start.Compilation.GetTypeByMetadataName("Toybox.EngineObject") is not { } engineObject) return;
            start.RegisterOperationAction(found => Check(found, engineObject),
                OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment,
                OperationKind.ConstantPattern, OperationKind.RecursivePattern);
        });
    }

    static void Check(OperationAnalysisContext context, INamedTypeSymbol engineObject)
    {
        // For "x is not null" the constant pattern's parent is a negated pattern, and the parent
        // of that is the "is" test, so Subject climbs two steps and returns x. HasValue must be
        // checked too, because an operation without a constant also has a null Value. Unmatched
        // operations give default, whose tested value is null.
        var (tested, written, instead) = context.Operation switch
        {
            IConditionalAccessOperation access => (access.Operation, "'?.'", "'x.Live()?.Member'"),
            ICoalesceOperation coalesce => (coalesce.Value, "'??'", "'x.Live() ?? other'"),
            ICoalesceAssignmentOperation assignment => (assignment.Target, "'??='", "'if (x == null) x = other'"),
            IConstantPatternOperation { Value.ConstantValue: { HasValue: true, Value: null } } pattern =>
                (Subject(pattern), "A null pattern", "'x == null' or 'x != null'"),
            IRecursivePatternOperation pattern when IsNullTest(pattern) => (Subject(pattern), "A '{ }' pattern", "'x.Live() is { } y'"),
            _ => default,
        };
        // Derives is false for a null type, which is why Type can be used with "!" below. In
        // "x.Live()?.Member" the tested value is the call to Live, which IsFresh accepts if its
        // namespace is named Toybox.
        if (tested is null || !Derives(tested.Type, engineObject) || IsFresh(tested)) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), written, tested.Type!.Name, instead));
    }

    // "{ }" and "{ ... } name" are there to tell null from an object; a bare property pattern asks about the properties.
    static bool IsNullTest(IRecursivePatternOperation pattern) =>
        SymbolEqualityComparer.Default.Equals(pattern.InputType, pattern.MatchedType)
        && (pattern.PropertySubpatterns.IsEmpty || pattern.DeclaredSymbol is not null);

    /// <summary>The value that a pattern looks at.</summary>
    static IOperation? Subject(IOperation pattern) => pattern.Parent switch
    {
        INegatedPatternOperation or IBinaryPatternOperation or IPatternCaseClauseOperation or ISwitchCaseOperation
            or ISwitchExpressionArmOperation => Subject(pattern.Parent),
        IIsPatternOperation test => test.Value,
        IPropertySubpatternOperation property => property.Member,
        ISwitchExpressionOperation choice => choice.Value,
        ISwitchOperation choice => choice.Value,
        _ => null,
    };

    // The engine layer's methods, Live and the lookups, never return a destroyed object. Any other reference may have died since.
    static bool IsFresh(IOperation value) => value switch
    {
        IInvocationOperation call => call.TargetMethod.ContainingNamespace.Name == "Toybox",
        IConditionalAccessOperation access => IsFresh(access.WhenNotNull),
        IConversionOperation conversion => IsFresh(conversion.Operand),
        ICoalesceOperation coalesce => IsFresh(coalesce.WhenNull),
        _ => false,
    };

    /// <summary>
    /// Climbs the base types until one matches or none is left. A type parameter is judged by its
    /// constraints instead: with "T : U" and "U : EngineObject", T leads to U and U to the engine
    /// type.
    /// </summary>
    static bool Derives(ITypeSymbol? type, INamedTypeSymbol engineObject) => type switch
    {
        null => false,
        ITypeParameterSymbol parameter => parameter.ConstraintTypes.Any(constraint => Derives(constraint, engineObject)),
        _ => SymbolEqualityComparer.Default.Equals(type, engineObject) || Derives(type.BaseType, engineObject),
    };
}
