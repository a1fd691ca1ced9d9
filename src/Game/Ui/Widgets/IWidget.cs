using System.Numerics;

namespace Hedgerow;

/// <summary>A small thing that pages place into their layouts, on a template of the name of its class:
/// <c>Sol_X.Initialization(parent)</c> makes one.</summary>
public interface IWidget
{
    /// <summary>Runs when its members with a <see cref="NodeAttribute"/> are filled.</summary>
    void OnLoadedUIObj() { }
}

public static class WidgetFactory
{
    extension<T>(T) where T : Component, IWidget, new()
    {
        /// <summary>Makes a widget below a node, at its pivot and in its own size; none where there is no template of its name.</summary>
        public static T? Initialization(Node? parent, bool active = true, bool isPermanent = false) =>
            Initialization<T>(typeof(T).Name, parent, active, isPermanent);

        /// <summary>Makes a widget on a template of any name.</summary>
        public static T? Initialization(string assetName, Node? parent, bool active = true, bool isPermanent = false)
        {
            if (ResourceManager.instance.LoadGameObject(assetName, parent, isPermanent: isPermanent) is not { } node) return null;
            (node.Position, node.Scale) = (Vector2.Zero, Vector2.One);
            node.IsActive = active;
            T widget = node.Add(new T());
            NodeBinder.Bind(widget, node);
            widget.OnLoadedUIObj();
            return widget;
        }
    }
}
