using System.Collections.Concurrent;
using System.Reflection;

namespace Korvex.Vantor.System.Controllers;

/// <summary>Fills the fields marked with <see cref="InjectAttribute"/> and initializes the controller.</summary>
public static class ControllerInitialization
{
    private static readonly ConcurrentDictionary<Type, Dependencies> _dependencies = new();

    /// <summary>Call this instead of <see cref="IController.InitializeController"/>, which expects filled fields.</summary>
    public static void Initialize(this ServiceLocator services, IController controller)
    {
        var type = controller.GetType();
        var dependencies = _dependencies.GetOrAdd(type, static t => new Dependencies(t));
        if (dependencies.SkipWithout is { } needed && services.FindAnywhere(needed) is null) return;

        // A controller that fails here stays as it was: its buttons test one of the fields to see whether it is ready.
        var found = dependencies.Fields.ConvertAll(dependency => services.FindAnywhere(dependency.Field.FieldType));
        for (var i = 0; i < found.Count; i++)
        {
            var (field, isOptional) = dependencies.Fields[i];
            if (found[i] is null && !isOptional)
                throw new InvalidOperationException($"{type.Name} needs {field.FieldType.Name}, but nothing is bound under exactly this type.");
        }

        for (var i = 0; i < found.Count; i++) dependencies.Fields[i].Field.SetValue(controller, found[i]);
        controller.InitializeController(services);
    }

    /// <summary>The marker interface of a type determines its registry.</summary>
    private static object? FindAnywhere(this ServiceLocator services, Type type)
    {
        if (type.IsAssignableTo(typeof(IService))) return services.Find(type);
        if (type.IsAssignableTo(typeof(IDataReader))) return DataReaders.Cache.Find(type);
        if (type.IsAssignableTo(typeof(IGlobalService))) return GlobalServices.Get(type);
        return QuendelContainer.Find(type);
    }

    private sealed class Dependencies
    {
        public Dependencies(Type controller)
        {
            SkipWithout = controller.GetCustomAttribute<SkipWithoutAttribute>()?.Service;

            // Private fields of a base class are only listed by the class that declares them.
            for (var type = controller; type is not null && type != typeof(Component); type = type.BaseType)
                foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    if (field.GetCustomAttribute<InjectAttribute>() is { } inject) Fields.Add((field, inject.Optional));
        }

        public Type? SkipWithout { get; }

        public List<(FieldInfo Field, bool IsOptional)> Fields { get; } = [];
    }
}
