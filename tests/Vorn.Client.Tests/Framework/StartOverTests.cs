/*
 * Checks that StartOver.Run brings back the state which the client's assembly holds in static
 * fields and singletons. Reflection collects the fields as Kept records, which can describe,
 * change and restore their value. The order matters: the texts are taken first, then the values
 * are changed, Run is called, and the texts are compared. What is marked ProgramWide, by field,
 * property or type, is left out. A second test looks at the joined game alone.
 */
using System.Collections;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;
using MorvelUtils.Framework;
using Vorn.Client.Framework;
using Vorn.Engine;

namespace Vorn.Client.Tests.Framework;

public sealed class StartOverTests
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Everything that the client keeps outside of its screens is changed, and has to be back afterwards.</summary>
    [Fact]
    public void Another_account_finds_nothing_of_the_one_before()
    {
        using var client = new ClientScreen();
        var kept = new List<Kept>();
        foreach (var type in typeof(StartOver).Assembly.GetTypes().Where(static type => !type.ContainsGenericParameters && !type.Name.StartsWith('<')))
        {
            if (!IsProgramWide(type))
                kept.AddRange(type.GetFields(Statics).Select(static field => new Kept(null, field)));
            // A singleton has its state in instance fields, so their owner is the object that
            // Instance returns. Only types directly below Singleton<> are found.
            if (type.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(Singleton<>))
                kept.AddRange(type.GetFields(Members).Select(field => new Kept(parent.GetProperty("Instance")!.GetValue(null), field)));
        }

        // Constants can't be set. CanChange has to be asked now, while the collections are as they
        // began, since it depends on whether they are empty.
        kept.RemoveAll(static value => value.Field.IsLiteral || !value.CanChange || IsProgramWide(value.Field.DeclaringType!) || IsProgramWide(Declared(value.Field)));
        // Texts and not the values are kept: a collection is changed in place, and would be
        // compared with itself.
        var atStart = kept.ConvertAll(static value => value.ToString());
        kept.ForEach(static value => value.Change());
        StartOver.Run();

        var left = atStart.Zip(kept).Where(static pair => pair.First != pair.Second.ToString())
            .Select(static pair => $"{pair.First} at the start, now {pair.Second}").ToList();
        // Comes before the assertion, which throws when it fails and would leave the changed
        // values to later tests.
        kept.ForEach(static value => value.Restore());
        Assert.True(left.Count == 0, "Reset() forgets these, or they are [ProgramWide]:\n" + string.Join('\n', left));
    }

    [Fact]
    public void Another_account_is_in_no_game_of_the_one_before()
    {
        using var client = new ClientScreen();
        BattleManager.Instance.JoinGame("Ann");

        StartOver.Run();

        Assert.Null(BattleManager.Instance.JoinedGame);
    }

    private static bool IsProgramWide(MemberInfo member) => member.IsDefined(typeof(ProgramWideAttribute));

    /// <summary>The field of a property is the compiler's; what is said of it stands at the property.</summary>
    private static MemberInfo Declared(FieldInfo field) =>
        field.Name.StartsWith('<') ? field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')], Statics | Members) ?? (MemberInfo)field : field;

    private sealed record Kept(object? Owner, FieldInfo Field)
    {
        /// <summary>
        /// Read when the record is made, before Change. For a collection this is the same object
        /// that gets the new entry.
        /// </summary>
        private readonly object? start = Field.GetValue(Owner);

        private object? Value => Field.GetValue(Owner);

        /// <summary>Closed screens are nobody's, and nobody assigns what came with the constructor.</summary>
        public bool CanChange => AddMethod is not null
            || (!Field.IsInitOnly && !Field.FieldType.IsAssignableTo(typeof(Node)) && !Field.Name.EndsWith(">P", StringComparison.Ordinal));

        /// <summary>Only of what begins empty: the others are tables.</summary>
        private MethodInfo? AddMethod => Value is IEnumerable items && items.GetEnumerator().MoveNext() ? null : Value?.GetType() is { Namespace: { } space } type && space.StartsWith("System.Collections", StringComparison.Ordinal)
            ? type.GetMethods().FirstOrDefault(static method => method.Name is "Add" or "Push" or "Enqueue" && !method.GetParameters()[0].ParameterType.IsSubclassOf(typeof(Node)))
            : null;

        public void Change()
        {
            // An empty dictionary from int to string gets the key 1 with the value "x", as Other
            // makes one argument for each parameter.
            if (AddMethod is { } add)
                add.Invoke(Value, [.. add.GetParameters().Select(static part => Other(part.ParameterType, null))]);
            else
                Field.SetValue(Owner, Other(Field.FieldType, Value));
        }

        /// <summary>For the tests after this one.</summary>
        public void Restore()
        {
            // A readonly field is among the kept ones only if its collection began empty, so
            // clearing it is enough.
            if (Field.IsInitOnly)
                Value!.GetType().GetMethod("Clear")!.Invoke(Value, []);
            else
                Field.SetValue(Owner, start);
        }

        /// <summary>
        /// Makes a value that can be told from the given one by ToString, where the type allows it:
        /// false becomes true, null as a string becomes "x", the number 0 becomes 1.
        /// </summary>
        private static object? Other(Type type, object? value)
        {
            type = Nullable.GetUnderlyingType(type) ?? type;
            if (type == typeof(bool))
                return value is not true;
            if (type == typeof(string))
                return value + "x";
            if (type.IsEnum)
                return Enum.ToObject(type, Convert.ToInt32(value) + 1);
            // The way through int rounds fractions first, so 0.4 becomes 0 and then 1. A value
            // outside the range of int throws.
            if (type.IsPrimitive)
                return Convert.ChangeType(Convert.ToInt32(value) + 1, type);
            if (type == typeof(DateTimeOffset))
                return DateTimeOffset.MaxValue;
            // Also true for the base types of a coroutine, so a field declared as object gets one
            // too.
            if (type.IsAssignableFrom(typeof(JinterCoroutiner)))
                return JinterCoroutiner.CreateCoroutine(Array.Empty<object>().GetEnumerator());
            if (type.IsSubclassOf(typeof(Delegate)))
            {
                var call = type.GetMethod("Invoke")!;
                // Builds a delegate of just this signature that does nothing and returns the
                // default of its return type.
                return Expression.Lambda(type, Expression.Default(call.ReturnType), call.GetParameters().Select(static part => Expression.Parameter(part.ParameterType))).Compile();
            }

            if (type.IsArray)
                return Array.CreateInstance(type.GetElementType()!, 7);
            // No instance is made of these; a field that held one is emptied.
            if (type.IsAbstract || type.IsAssignableTo(typeof(Node)))
                return null;

            try
            {
                // The constructor with the fewest parameters gets null for each of them. Without a
                // public constructor, or when it throws, the object is made with no constructor
                // run.
                var maker = type.GetConstructors().MinBy(static constructor => constructor.GetParameters().Length);
                return maker?.Invoke(new object?[maker.GetParameters().Length]) ?? RuntimeHelpers.GetUninitializedObject(type);
            }
            catch (TargetInvocationException)
            {
                return RuntimeHelpers.GetUninitializedObject(type);
            }
        }

        /// <summary>
        /// An added entry turns "0 in it" into "1 in it". Other objects read "something" whichever
        /// they are, so for them only the change from or to null is seen.
        /// </summary>
        public override string ToString() => $"{Field.DeclaringType!.Name}.{Declared(Field).Name}: " + Value switch
        {
            null => "nothing",
            ICollection many => many.Count + " in it",
            IEnumerable and not string => ((IEnumerable)Value).Cast<object>().Count() + " in it",
            Delegate call => call.Method.Name,
            { } when !Field.FieldType.IsValueType && Value is not string => "something",
            _ => Value.ToString(),
        };
    }
}
