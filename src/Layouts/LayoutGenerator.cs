/*
 * Turns the XML files handed to the compiler into source: one file for each layout that has a
 * class, and one for the controls in types.Own. Initialize registers a single step, and Generate
 * does the work in a fixed order: parse, collect styles, match layouts to classes, check, write,
 * report. Parsing, matching, checking and writing put what they find into one shared list of
 * errors, while the styles keep a list of their own. Both lists are read only in the last loop, so
 * a step that can add an error has to run before it.
 */
using System.Collections.Generic;
using System.Collections.Immutable;
using System.IO;
using System.Linq;
using System.Xml;
using System.Xml.Linq;
using Engine;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Layouts
{
    /// <summary>Gives every class that has a layout beside it the fields that the layout names, and reports mistakes in layouts with their line.</summary>
    [Generator]
    public sealed class LayoutGenerator : IIncrementalGenerator
    {
        /// <summary>
        /// One descriptor serves for all mistakes: its format is only a placeholder, which takes
        /// the whole text of the error.
        /// </summary>
        static readonly DiagnosticDescriptor Mistake = new DiagnosticDescriptor(
            "LAYOUT",
            "Mistake in a layout",
            "{0}",
            "Layouts",
            DiagnosticSeverity.Error,
            true
        );

        public void Initialize(IncrementalGeneratorInitializationContext context)
        {
            // Collect joins the files into one array, because styles and duplicate names can only
            // be judged across files. The price is that a change to one file, or to the
            // compilation, runs Generate again for all of them.
            var files = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".xml")).Collect();
            context.RegisterSourceOutput(
                files.Combine(context.CompilationProvider),
                (output, input) => Generate(output, input.Left, input.Right)
            );
        }

        static void Generate(
            SourceProductionContext output,
            ImmutableArray<AdditionalText> files,
            Compilation compilation
        )
        {
            var styles = new LayoutStyles();
            var errors = new List<LayoutError>();
            var documents = new List<(string File, XDocument Document)>();
            foreach (var file in files)
            {
                // A file that does not parse has already left its error in the list, so it is
                // skipped and the others still get their source.
                if (Parse(file, errors) is not { } document)
                    continue;
                // Styles are gathered in this first pass, so a layout may come before its styles
                // in the order of the files.
                if (LayoutStyles.IsStyles(document))
                    styles.Add(document, file.Path);
                else
                    documents.Add((file.Path, document));
            }
            var types = new ControlTypes(compilation);
            var views = new List<View>();
            foreach (var (file, document) in documents)
            {
                var name = Path.GetFileNameWithoutExtension(file);
                // The first file of a name wins. With a/Shop.xml before b/Shop.xml, the first
                // becomes a view and only the second gets the error.
                var first = documents.First(other => Path.GetFileNameWithoutExtension(other.File) == name).File;
                if (first != file)
                    errors.Add(new LayoutError(file, 1, $"There are two layouts named {name}: {first} and {file}"));
                else if (types.FindClass(name) is { } type)
                    views.Add(new View(type, styles.Read(document, file)));
                else
                    errors.Add(new LayoutError(file, 1, $"There is no class {name} for this layout"));
            }
            // The types learn of all views before the first check, so no check depends on which
            // layout came first.
            foreach (var view in views)
                types.AddView(view.Type);
            var check = new LayoutCheck(types, styles, errors);
            // A style belongs to no class, hence the null; a layout is checked together with the
            // control of its own class.
            foreach (var style in styles.ReadStyles())
                check.Check(style, null);
            foreach (var view in views)
                check.Check(view.Layout, types.Controls.Find(view.Type.Name));
            var writer = new FieldWriter(types, views, errors);
            foreach (var view in views)
                output.AddSource(view.Type.Name + ".g.cs", writer.Write(view));
            output.AddSource("KnownControls.g.cs", ControlWriter.Write(types.Own));
            // Errors with the same text from ToString are reported once, by their first
            // occurrence.
            foreach (
                var error in errors
                    .Concat(styles.Errors)
                    .GroupBy(error => error.ToString())
                    .Select(same => same.First())
            )
            {
                var line = new LinePosition(error.Line - 1, 0);
                output.ReportDiagnostic(
                    Diagnostic.Create(
                        Mistake,
                        Location.Create(error.File, default, new LinePositionSpan(line, line)),
                        error.Text
                    )
                );
            }
        }

        static XDocument? Parse(AdditionalText file, List<LayoutError> errors)
        {
            try
            {
                // SetLineInfo keeps the line of each element, without which later errors could not
                // point to their place.
                return XDocument.Parse(file.GetText()?.ToString() ?? "", LoadOptions.SetLineInfo);
            }
            catch (XmlException error)
            {
                errors.Add(new LayoutError(file.Path, System.Math.Max(1, error.LineNumber), error.Message));
                return null;
            }
        }
    }

    /// <summary>A class with its layout.</summary>
    sealed class View
    {
        public View(INamedTypeSymbol type, LayoutNode layout)
        {
            Type = type;
            Layout = layout;
        }

        public INamedTypeSymbol Type { get; }
        public LayoutNode Layout { get; }
    }
}
