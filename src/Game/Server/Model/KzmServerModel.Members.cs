/*
 * Links each key of an answer to the property that holds it, so that reading, clearing and writing
 * need no code per key. Member.All is built once by reflection: For asks KindOf for the class that
 * suits the property's type, creates it and gives it the property. ParseMembers, Clear,
 * TakeSnapshot and ConvertAsJson then find members there and call Parse, Clear, Store or Encode,
 * which mostly pass the work on to the static JSON methods of the model. Members hold no player
 * data; the model is handed to them on every call.
 */
using System.Reflection;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

public abstract partial class KzmServerModel
{
    /// <summary>A key of an answer with the property that holds it. The property's type decides how it is read and written.</summary>
    abstract class Member
    {
        /// <summary>
        /// Only public properties that KzmServerModel itself has or inherits are seen, not those a
        /// subclass adds. Those without an enum entry, such as stm or user_id, are left out.
        /// </summary>
        public static readonly Dictionary<string, Member> All = typeof(KzmServerModel)
            .GetProperties()
            .Where(static property => Enum.IsDefined(typeof(EServerModelUpdateEventKey), property.Name))
            .ToDictionary(static property => property.Name, For);

        /// <summary>
        /// Null until For sets it, just after the constructor, so a constructor of a member must
        /// not use it or Key.
        /// </summary>
        protected PropertyInfo Property { get; private set; } = null!;
        protected string Key => Property.Name;

        /// <summary>
        /// Call this and Clear within Quietly: records and plain values go through the property's
        /// setter, which would otherwise mark and publish them.
        /// </summary>
        public abstract void Parse(KzmServerModel model, JsonNode value);

        public abstract void Clear(KzmServerModel model);

        /// <summary>All of it, as an answer would bring it.</summary>
        public abstract JsonNode Store(KzmServerModel model);

        /// <summary>Writes it into an object of changes.</summary>
        public virtual void Encode(KzmServerModel model, JsonNode target) => target[Key] = Store(model);

        static Member For(PropertyInfo property)
        {
            // Fails with an exception while All is being built if the type breaks the constraints
            // of the chosen class, as an int property would with RecordMember.
            var member = (Member)Activator.CreateInstance(KindOf(property.PropertyType))!;
            member.Property = property;
            return member;
        }

        /// <summary>
        /// Decides by the number of type arguments, then by those of the second.
        /// KzmList&lt;Item&gt; gives ListMember&lt;Item&gt;; a dictionary of KzmList&lt;Reward&gt;
        /// gives ListSetMember&lt;Reward&gt;; a dictionary of Item, which has no arguments itself,
        /// falls through to SetMember&lt;Item&gt;. The general patterns have to stay below the
        /// special ones.
        /// </summary>
        static Type KindOf(Type type) =>
            type.GenericTypeArguments switch
            {
                [] when type == typeof(string) => typeof(TextMember),
                [] when type == typeof(bool) => typeof(FlagMember),
                [] => typeof(RecordMember<>).MakeGenericType(type),
                [var record] => typeof(ListMember<>).MakeGenericType(record),
                [_, { GenericTypeArguments: [var record] }] => typeof(ListSetMember<>).MakeGenericType(record),
                [_, { GenericTypeArguments: [_, var record] }] => typeof(SetSetMember<>).MakeGenericType(record),
                [.., var record] => typeof(SetMember<>).MakeGenericType(record),
            };
    }

    abstract class Member<TValue> : Member
    {
        /// <summary>
        /// The cast holds because KindOf chose the class from this property's type.
        /// </summary>
        protected TValue Of(KzmServerModel model) => (TValue)Property.GetValue(model)!;
    }

    sealed class TextMember : Member<string>
    {
        public override void Parse(KzmServerModel model, JsonNode value) => Property.SetValue(model, value.Value);

        public override void Clear(KzmServerModel model) => Property.SetValue(model, "");

        public override JsonNode Store(KzmServerModel model) => Of(model);
    }

    sealed class FlagMember : Member<bool>
    {
        public override void Parse(KzmServerModel model, JsonNode value) =>
            Property.SetValue(model, JsonFields.IsTrue(value));

        public override void Clear(KzmServerModel model) => Property.SetValue(model, false);

        /// <summary>
        /// Written as the text "True" or "False", which JsonFields.IsTrue gets to read when a
        /// snapshot is restored.
        /// </summary>
        public override JsonNode Store(KzmServerModel model) => Of(model).ToString();
    }

    sealed class RecordMember<T> : Member<T>
        where T : KzmServerModelDataBase, new()
    {
        public override void Parse(KzmServerModel model, JsonNode value)
        {
            // ParseClass puts a new record in this local variable only; the model has it once the
            // setter is called.
            var record = Of(model);
            ParseClass(ref record, value, Key);
            Property.SetValue(model, record);
        }

        public override void Clear(KzmServerModel model) => Property.SetValue(model, new T());

        public override JsonNode Store(KzmServerModel model) => Of(model).EncodeAsJson();
    }

    sealed class ListMember<T> : Member<KzmList<T>>
        where T : KzmServerModelDataBase, new()
    {
        public override void Parse(KzmServerModel model, JsonNode value) => ParseComponentList(Of(model), value);

        public override void Clear(KzmServerModel model) => Of(model).ClearFromServer();

        /// <summary>
        /// An array, because a snapshot is read back by ParseComponentList, which ignores anything
        /// else.
        /// </summary>
        public override JsonNode Store(KzmServerModel model) => ArrayOf(Of(model));

        /// <summary>
        /// Replaces what earlier changes wrote under the key, whether or not any record is dirty.
        /// </summary>
        public override void Encode(KzmServerModel model, JsonNode target) =>
            target[Key] = EncodeComponentList(Of(model));
    }

    abstract class KeyedMember<TValue> : Member<KzmDictionary<string, TValue>>
    {
        public override void Clear(KzmServerModel model) => Of(model).ClearFromServer();
    }

    sealed class SetMember<T> : KeyedMember<T>
        where T : KzmServerModelDataBase, new()
    {
        public override void Parse(KzmServerModel model, JsonNode value) => ParseComponentSet(Of(model), value);

        public override JsonNode Store(KzmServerModel model) => EncodeComponentSet(Of(model));

        /// <summary>
        /// EnsureObject keeps the changes gathered earlier, and leaves an empty object under the
        /// key when no record is dirty.
        /// </summary>
        public override void Encode(KzmServerModel model, JsonNode target) =>
            MergeComponentSet(EnsureObject(target, Key), Of(model));
    }

    sealed class SetSetMember<T> : KeyedMember<KzmDictionary<string, T>>
        where T : KzmServerModelDataBase, new()
    {
        public override void Parse(KzmServerModel model, JsonNode value) => ParseComponentSetSet(Of(model), value, Key);

        public override JsonNode Store(KzmServerModel model) => EncodeComponentSetSet(Of(model));

        public override void Encode(KzmServerModel model, JsonNode target) =>
            MergeComponentSetSet(EnsureObject(target, Key), Of(model));
    }

    /// <summary>
    /// Has no Encode of its own, so the inherited one writes every list whole, dirty or not.
    /// </summary>
    sealed class ListSetMember<T> : KeyedMember<KzmList<T>>
        where T : KzmServerModelDataBase, new()
    {
        public override void Parse(KzmServerModel model, JsonNode value) =>
            ParseComponentListSet(Of(model), value, Key);

        public override JsonNode Store(KzmServerModel model) => EncodeComponentListSet(Of(model));
    }
}
