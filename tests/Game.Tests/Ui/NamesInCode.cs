/*
 * Parses a folder of C# with Roslyn and lists the figures, text keys and sounds that its code
 * names, each with its file and line. The constructor builds one compilation and a flat array of
 * all syntax nodes, which Figures, TextKeys and Sounds each filter. PatternOf turns an expression
 * into a pattern, and NamesIn follows choices and variables to the texts behind them. Symbols are
 * looked up through ModelOf, which keeps one semantic model per syntax tree. Patterns are later
 * compared with real names by Name.Fits.
 */
using System.IO.Enumeration;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Zemvora2.Tests;

/// <summary>
/// Finds the content that the game's code names. A figure is known by its prefix, a text key by being localised,
/// a sound by being handed to a parameter of a name like "sound" or "clip".
/// </summary>
sealed partial class NamesInCode
{
    /// <summary>A "*" in the pattern stands for what is only known at run time.</summary>
    public sealed record Name(string Pattern, string Place, string? Group = null)
    {
        /// <summary>
        /// Case counts. The pattern "bgm_*" fits "bgm_island" but not "BGM_island".
        /// </summary>
        public bool Fits(string name) => FileSystemName.MatchesSimpleExpression(Pattern, name, ignoreCase: false);
    }

    /// <summary>Groups that no table has: their sounds are silent on purpose.</summary>
    static readonly string[] _silentGroups = ["sfx_ui", "sfx_ingame"];

    /// <summary>
    /// Parameters that carry a sound's group, in the order in which they are tried.
    /// </summary>
    static readonly string[] _groupParameters = ["groupId", "inGroup"];

    readonly CSharpCompilation _compilation;
    readonly SyntaxNode[] _nodes;
    /// <summary>
    /// Filled by ModelOf on first use; not guarded by a lock, so queries belong on one thread.
    /// </summary>
    readonly Dictionary<SyntaxTree, SemanticModel> _models = [];

    public NamesInCode(string folder)
    {
        // Generated files under obj are left out except the global usings, without which many
        // types in the sources would not resolve.
        var trees = Directory
            .EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
            .Where(static file => !file.Contains("/obj/") || file.EndsWith("GlobalUsings.g.cs"))
            .AsParallel()
            .Select(static file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), path: file))
            .ToArray();
        // The core library, LINQ and the assembly of SceneObject. System.Runtime is added because
        // compiled libraries refer to the basic types through it.
        var libraries = new[] { typeof(object), typeof(Enumerable), typeof(SceneObject) }
            .Select(static type => type.Assembly.Location)
            .Append(Path.Combine(Path.GetDirectoryName(typeof(object).Assembly.Location)!, "System.Runtime.dll"))
            .Select(static path => MetadataReference.CreateFromFile(path));
        // The compilation is never emitted. It only answers questions about symbols and constants,
        // so errors in it do not stop the search.
        _compilation = CSharpCompilation.Create("Game", trees, libraries);
        _nodes = [.. trees.SelectMany(static tree => tree.GetRoot().DescendantNodes())];
    }

    /// <summary>
    /// Looks at texts anywhere in the code, whatever they are used for. A format's "{0}" becomes
    /// "*", so "db_item_{0}" turns into "db_item_*".
    /// </summary>
    public IEnumerable<Name> Figures() =>
        _nodes
            .Where(IsText)
            .Where(node => !IsUnusedEffectName(node))
            .Select(NameOf)
            .Where(static name => FigureName().IsMatch(name.Pattern))
            .Select(static name => name with { Pattern = name.Pattern.Replace("{0}", "*") });

    /// <summary>The table of effects also holds names that nothing asks for; those need no figure.</summary>
    bool IsUnusedEffectName(SyntaxNode text) =>
        text.SyntaxTree.FilePath.EndsWith($"{nameof(EInGameEffect)}.cs")
        && text.Parent?.Parent is VariableDeclaratorSyntax constant
        && !Identifiers.Contains(constant.Identifier.Text);

    /// <summary>
    /// Built on first use. A declaration's own name is a token and not an IdentifierNameSyntax, so
    /// a constant counts as used only if its name also stands somewhere as a reference. Names are
    /// compared as text, without regard to their type.
    /// </summary>
    HashSet<string> Identifiers =>
        field ??= [.. _nodes.OfType<IdentifierNameSyntax>().Select(static name => name.Identifier.Text)];

    /// <summary>
    /// The expression has to have the form of a whole key. One with a part known only at run time
    /// contains "*" and drops out here.
    /// </summary>
    public IEnumerable<Name> TextKeys() =>
        _nodes
            .OfType<InvocationExpressionSyntax>()
            .SelectMany(Localised)
            .SelectMany(NamesIn)
            .Where(static name => TextKey().IsMatch(name.Pattern));

    /// <summary>
    /// Joins two sources: arguments handed to sound parameters and values assigned to a variable or
    /// member with such a name. Empty texts and silent groups are left out.
    /// </summary>
    public IEnumerable<Name> Sounds()
    {
        // Names of methods that have a sound parameter. Comparing names first spares the costly
        // symbol lookup for other calls. Parameters of lambdas, constructors and local functions
        // fall away, as their grandparent is no method declaration.
        var takers = _nodes
            .OfType<ParameterSyntax>()
            .Where(static parameter => SoundParameter().IsMatch(parameter.Identifier.Text))
            .Select(static parameter => parameter.Parent?.Parent)
            .OfType<MethodDeclarationSyntax>()
            .Select(static method => method.Identifier.Text)
            .ToHashSet();
        var handedOver = _nodes
            .OfType<InvocationExpressionSyntax>()
            .Where(call => takers.Contains(MethodName(call)))
            .SelectMany(SoundsOf);
        var assigned = _nodes
            .OfType<AssignmentExpressionSyntax>()
            .Where(static assignment => SoundParameter().IsMatch(assignment.Left.GetLastToken().Text))
            .SelectMany(assignment => NamesIn(assignment.Right));
        return handedOver.Concat(assigned).Where(static name => name.Pattern.Length > 0 && !IsSilent(name));
    }

    /// <summary>
    /// Without a group argument the group is what follows the last "@": "click@sfx_ui" gives
    /// "sfx_ui". A pattern with no "@" is compared as a whole.
    /// </summary>
    static bool IsSilent(Name sound) => _silentGroups.Contains(sound.Group ?? sound.Pattern.Split('@')[^1]);

    /// <summary>
    /// Pairs the arguments of a call with the names of its parameters, then follows those that go
    /// to a sound parameter. A shared name alone is not enough: a call whose method has no such
    /// parameter gives nothing.
    /// </summary>
    IEnumerable<Name> SoundsOf(InvocationExpressionSyntax call)
    {
        var model = ModelOf(call);
        // If the overload can't be settled, the symbol is null, but the first candidate still
        // tells the parameters' names.
        var found = model.GetSymbolInfo(call);
        if ((found.Symbol ?? found.CandidateSymbols.FirstOrDefault()) is not IMethodSymbol method)
            return [];
        // A lookup takes several arguments for one name, as a params array needs, and gives an
        // empty sequence for a parameter that was not passed.
        var arguments = call.ArgumentList.Arguments.ToLookup(
            argument => ParameterName(method, argument),
            static argument => argument.Expression
        );
        // A group that is no constant text becomes null, and IsSilent then goes by the pattern.
        var group = _groupParameters
            .SelectMany(parameter => arguments[parameter])
            .Select(value => model.GetConstantValue(value).Value as string)
            .FirstOrDefault();
        return arguments
            .Where(static parameter => SoundParameter().IsMatch(parameter.Key))
            .SelectMany(static values => values)
            .SelectMany(NamesIn)
            .Select(name => name with { Group = group });
    }

    static string ParameterName(IMethodSymbol method, ArgumentSyntax argument)
    {
        if (argument.NameColon is { } named)
            return named.Name.Identifier.Text;
        // An argument beyond the last parameter belongs to the params array, so the last
        // parameter's name is taken. A method without parameters gives an empty name.
        var place = ((ArgumentListSyntax)argument.Parent!).Arguments.IndexOf(argument);
        return (method.Parameters.ElementAtOrDefault(place) ?? method.Parameters.LastOrDefault())?.Name ?? "";
    }

    /// <summary>
    /// Gives the expressions that may hold a key: for "KEY".Locale() the text before the dot, for
    /// calls such as Alert or Confirm each argument. TextKeys sorts out the arguments that are no
    /// keys.
    /// </summary>
    static IEnumerable<ExpressionSyntax> Localised(InvocationExpressionSyntax call)
    {
        var method = MethodName(call);
        if (method == "Locale" && call.Expression is MemberAccessExpressionSyntax access)
            return [access.Expression];
        return TextTaker().IsMatch(method) ? call.ArgumentList.Arguments.Select(static one => one.Expression) : [];
    }

    /// <summary>
    /// Covers a.B(), a?.B() and B(), generic or not; any other form of call gives an empty name,
    /// which matches no method.
    /// </summary>
    static string MethodName(InvocationExpressionSyntax call) =>
        call.Expression switch
        {
            MemberAccessExpressionSyntax access => access.Name.Identifier.Text,
            MemberBindingExpressionSyntax binding => binding.Name.Identifier.Text,
            SimpleNameSyntax name => name.Identifier.Text,
            _ => "",
        };

    /// <summary>Every text that an expression may come to, followed through choices, lists, locals and constants.</summary>
    IEnumerable<Name> NamesIn(SyntaxNode? value) =>
        value switch
        {
            not null when IsText(value) => [NameOf(value)],
            ParenthesizedExpressionSyntax inner => NamesIn(inner.Expression),
            ConditionalExpressionSyntax choice => NamesIn(choice.WhenTrue).Concat(NamesIn(choice.WhenFalse)),
            SwitchExpressionSyntax choice => choice.Arms.SelectMany(arm => NamesIn(arm.Expression)),
            TupleExpressionSyntax tuple => tuple.Arguments.SelectMany(part => NamesIn(part.Expression)),
            CollectionExpressionSyntax list => list
                .Elements.OfType<ExpressionElementSyntax>()
                .SelectMany(element => NamesIn(element.Expression)),
            ElementAccessExpressionSyntax element => NamesIn(element.Expression),
            IdentifierNameSyntax or MemberAccessExpressionSyntax => NamesIn(FirstValueOf(value)),
            _ => [],
        };

    /// <summary>
    /// Goes from a use to the declaration and takes the value given there; later assignments are
    /// not followed. For "var (a, b) = (x, y)" the whole right side comes back, so NamesIn finds
    /// the names of both parts. Symbols from libraries have no syntax and give null, which NamesIn
    /// turns into an empty result.
    /// </summary>
    ExpressionSyntax? FirstValueOf(SyntaxNode variable) =>
        ModelOf(variable).GetSymbolInfo(variable).Symbol?.DeclaringSyntaxReferences.FirstOrDefault()?.GetSyntax() switch
        {
            VariableDeclaratorSyntax declared => declared.Initializer?.Value,
            PropertyDeclarationSyntax property => property.ExpressionBody?.Expression ?? property.Initializer?.Value,
            SingleVariableDesignationSyntax { Parent.Parent.Parent: AssignmentExpressionSyntax parts } => parts.Right,
            _ => null,
        };

    SemanticModel ModelOf(SyntaxNode node)
    {
        if (!_models.TryGetValue(node.SyntaxTree, out var model))
            _models[node.SyntaxTree] = model = _compilation.GetSemanticModel(node.SyntaxTree);
        return model;
    }

    /// <summary>A literal, an interpolated text or a sum with one of them; the terms of a sum don't count by themselves.</summary>
    static bool IsText(SyntaxNode node) =>
        node is ExpressionSyntax && !node.Parent.IsKind(SyntaxKind.AddExpression) && PatternOf(node) != "*";

    /// <summary>
    /// Roslyn counts lines from 0, hence the 1 added for readers.
    /// </summary>
    static Name NameOf(SyntaxNode text) =>
        new(
            PatternOf(text),
            $"{text.SyntaxTree.FilePath}({text.GetLocation().GetLineSpan().StartLinePosition.Line + 1})"
        );

    /// <summary>
    /// Puts a "*" where a part is not a literal and joins the rest: both $"bgm_{x}" and "bgm_" + x
    /// give "bgm_*". A sum is taken apart from both sides, so "a" + x + "b" gives "a*b".
    /// </summary>
    static string PatternOf(SyntaxNode node) =>
        node switch
        {
            LiteralExpressionSyntax { Token.Value: string text } => text,
            InterpolatedStringTextSyntax part => part.TextToken.ValueText,
            InterpolatedStringExpressionSyntax text => string.Concat(text.Contents.Select(PatternOf)),
            BinaryExpressionSyntax sum when sum.IsKind(SyntaxKind.AddExpression) => PatternOf(sum.Left)
                + PatternOf(sum.Right),
            _ => "*",
        };

    /// <summary>
    /// At least one character has to follow the prefix, so the bare "db_" is no figure.
    /// </summary>
    [GeneratedRegex("^(db|sa|SSP)_.")]
    private static partial Regex FigureName();

    /// <summary>
    /// Capitals and digits with at least one underscore: TITLE_GAME_EXIT is a key, OK is not.
    /// </summary>
    [GeneratedRegex("^[A-Z][A-Z0-9]*_[A-Z0-9_]+$")]
    private static partial Regex TextKey();

    [GeneratedRegex("^(Alert.*|Confirm.*|Ask|Tell)$")]
    private static partial Regex TextTaker();

    /// <summary>
    /// The whole name has to fit, and case counts: "clickSound" and "clip" do, "clipLength"
    /// doesn't.
    /// </summary>
    [GeneratedRegex("^(sounds?|.*Sound|clip|inClip|clipId|clip.*AtGroup.*)$")]
    private static partial Regex SoundParameter();
}
