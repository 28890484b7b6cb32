/*
 * Guards the table of type names that the JSON binder accepts. StoredTypes walks the serializer's
 * contracts from the root data models and gathers each type it reaches. The test then looks up the
 * concrete subclasses of those types by reflection and requires the binder to resolve each one by
 * its full name.
 */
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.UserSettings.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json.Serialization;

namespace Korvex.Vantor.Tests.Serialization;

public sealed class GameDataTypesTests
{
    // A derived type is written with its name. If that name is not in the table, the file is saved but can never be read again.
    [Fact]
    public void Every_type_that_can_be_stored_in_place_of_its_base_can_be_read_back()
    {
        var stored = StoredTypes(typeof(CoreDataModel), typeof(TransientUserData), typeof(CheatLoggedInUserData), typeof(UserSettingsData));

        // Value types are skipped because nothing can derive from them. Subclasses are searched
        // for in the assembly of the declared type, so one defined in another assembly is not
        // found here.
        var derived = stored.Where(static declared => !declared.IsValueType).SelectMany(static declared => declared.Assembly.GetTypes()
            .Where(type => type != declared && !type.IsAbstract && type.IsAssignableTo(declared))).ToList();

        // Assert.All passes on an empty list, so this known subclass proves that the walk found
        // something.
        Assert.Contains(typeof(ChallengeMapDataModel), derived);
        Assert.All(derived, static type => Assert.Equal(type, GameDataTypes.Binder.BindToType(null, type.FullName!)));
    }

    private static HashSet<Type> StoredTypes(params Type[] roots)
    {
        var contracts = new GameDataContracts();
        var found = new HashSet<Type>();
        foreach (var root in roots) Visit(root);
        return found;

        void Visit(Type? type)
        {
            // The result set doubles as the visited set, which ends the recursion on types that
            // refer to themselves. A null type comes from collections without a known item type.
            if (type is null || !found.Add(type)) return;
            switch (contracts.ResolveContract(type))
            {
                // A type with its own converter is recorded, but its members are not followed,
                // since the converter decides what is written.
                case JsonObjectContract { Converter: null } record:
                    foreach (var member in record.Properties.Where(static member => !member.Ignored)) Visit(member.PropertyType);
                    break;
                case JsonArrayContract list:
                    Visit(list.CollectionItemType);
                    break;
                case JsonDictionaryContract map:
                    Visit(map.DictionaryValueType);
                    break;
            }
        }
    }
}
