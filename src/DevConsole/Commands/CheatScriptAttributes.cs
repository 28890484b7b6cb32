namespace Korvex.Quendel.DevCon;

/// <summary>Marks a field as a configuration key of cheat scripts. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CheatScriptConfigurationKeyAttribute(Type targetType, string description) : Attribute
{
    public Type TargetType => targetType;

    public string Description => description;
}

/// <summary>Marks a type that declares configuration keys of cheat scripts. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class CheatScriptConfigurationKeyProviderAttribute : Attribute;
