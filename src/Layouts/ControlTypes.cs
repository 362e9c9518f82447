/*
 * Learns from the compiled classes which elements and words a layout may use. The constructor goes
 * through the engine's assembly and the one being compiled, and makes a LayoutControl of each
 * concrete class that bears the ControlAttribute; AddView does the same for a class that has a
 * layout. Both use WithWords to tie words to properties and to the form of their values.
 * LayoutCheck reads Controls, so views must be added before a layout that holds them is checked.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Microsoft.CodeAnalysis;

namespace Layouts
{
    /// <summary>The classes that layouts may use, found by their attributes.</summary>
    sealed class ControlTypes
    {
        readonly Compilation _compilation;

        public ControlTypes(Compilation compilation)
        {
            _compilation = compilation;
            if (compilation.GetTypeByMetadataName("Engine.ControlAttribute") is not { } mark)
                return;
            // When the engine itself is being compiled, both are the same assembly; without
            // Distinct its classes would be added twice.
            foreach (
                var assembly in new[] { mark.ContainingAssembly, compilation.Assembly }.Distinct<IAssemblySymbol>(
                    SymbolEqualityComparer.Default
                )
            )
            foreach (var type in TypesIn(assembly.GlobalNamespace))
                Add(type);
        }

        public LayoutControls Controls { get; } = new LayoutControls();

        /// <summary>Those of the assembly itself that can be created: its KnownControls.</summary>
        public List<LayoutControl> Own { get; } = new List<LayoutControl>();

        /// <summary>
        /// Goes down through all namespaces, but not into classes: a control nested in another
        /// class isn't found.
        /// </summary>
        static IEnumerable<INamedTypeSymbol> TypesIn(INamespaceSymbol space) =>
            space.GetTypeMembers().Concat(space.GetNamespaceMembers().SelectMany(TypesIn));

        void Add(INamedTypeSymbol type)
        {
            var mark = MarkOf(type);
            if (mark is null || type.IsAbstract)
                return;
            // An argument that the attribute doesn't set gives a default pair with a null value,
            // and so an empty text.
            string Named(string name) =>
                mark.NamedArguments.FirstOrDefault(argument => argument.Key == name).Value.Value as string ?? "";
            var control = new LayoutControl(
                (string)mark.ConstructorArguments[0].Value!,
                NameOf(type),
                Named("Prefix"),
                Named("Key"),
                Named("With")
            );
            Controls.Add(WithWords(control, type));
            if (SymbolEqualityComparer.Default.Equals(type.ContainingAssembly, _compilation.Assembly))
                Own.Add(control);
        }

        static AttributeData? MarkOf(INamedTypeSymbol type) =>
            type.GetAttributes().FirstOrDefault(attribute => attribute.AttributeClass?.Name == "ControlAttribute");

        /// <summary>A class with a layout is an element too: other layouts may hold it.</summary>
        public void AddView(INamedTypeSymbol type)
        {
            // A view goes by its plain class name. A marked class is left out of Own here because
            // Add deals with it, and an abstract one because it can't be created.
            var control = new LayoutControl(type.Name, NameOf(type));
            Controls.Add(WithWords(control, type));
            if (!type.IsAbstract && MarkOf(type) is null)
                Own.Add(control);
        }

        static LayoutControl WithWords(LayoutControl control, INamedTypeSymbol type)
        {
            // Runs from the root class down to the type itself. Later entries overwrite earlier
            // ones in Words, so a derived class can give a word of its base another property.
            var bases = new List<INamedTypeSymbol>();
            for (var at = type; at != null; at = at.BaseType)
                bases.Insert(0, at);
            var properties = bases.SelectMany(at => at.GetMembers().OfType<IPropertySymbol>()).ToList();
            foreach (var property in properties)
            foreach (var word in WordsOn(property))
                Open((string)word.ConstructorArguments[0].Value!, property);
            // Words on the class come last and so win over those on properties. They name their
            // property in the second argument, which lets a class give a word to an inherited one.
            // Of several properties with that name the most derived is taken; a name without a
            // property is passed over.
            foreach (var word in WordsOn(type))
                if (
                    properties.LastOrDefault(property =>
                        property.Name == word.ConstructorArguments[1].Value as string
                    ) is
                    { } property
                )
                    Open((string)word.ConstructorArguments[0].Value!, property);
            return control;

            void Open(string word, IPropertySymbol property) =>
                control.Words[word] = (property.Name, FormOf(property.Type));
        }

        static IEnumerable<AttributeData> WordsOn(ISymbol symbol) =>
            symbol.GetAttributes().Where(attribute => attribute.AttributeClass?.Name == "WordAttribute");

        /// <summary>What a value must look like: a type's name, or the members of an enumeration.</summary>
        static string FormOf(ITypeSymbol type) =>
            type switch
            {
                INamedTypeSymbol { OriginalDefinition.SpecialType: SpecialType.System_Nullable_T } maybe => FormOf(
                    maybe.TypeArguments[0]
                ),
                { TypeKind: TypeKind.Enum } => string.Join(
                    "|",
                    type.GetMembers().OfType<IFieldSymbol>().Select(field => field.Name)
                ),
                IArrayTypeSymbol list => FormOf(list.ElementType) + "[]",
                _ => type.Name,
            };

        /// <summary>
        /// Null when the compilation's own source has no such class. Nested classes don't count,
        /// and the namespace isn't compared.
        /// </summary>
        public INamedTypeSymbol? FindClass(string name) =>
            _compilation
                .GetSymbolsWithName(name, SymbolFilter.Type)
                .OfType<INamedTypeSymbol>()
                .FirstOrDefault(type => type.TypeKind == TypeKind.Class && type.ContainingType is null);

        public static string NameOf(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);
    }
}
