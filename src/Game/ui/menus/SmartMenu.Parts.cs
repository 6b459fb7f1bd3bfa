/*
 * Keeps the menus and items behind SmartMenu's calls by index. Each MenuClass copies its items
 * from an inactive template under its own root, and passes header clicks to parent.OnClickMenu and
 * item clicks to parent.OnValueChange with the indices fixed at creation. Removing a menu or an
 * item only clears its IsInUse, which hides the object but keeps it in its list, so the indices
 * stay valid and the object can be reused.
 */
namespace com.game.uiBase;

public sealed partial class SmartMenu
{
    /// <summary>A menu: its header and its items.</summary>
    private sealed class MenuClass
    {
        private readonly SmartMenu parent;
        private readonly SceneObject root;
        private readonly SceneObject itemTemplate;
        private readonly List<SubMenuItem> items = [];
        private readonly int index;

        public MenuClass(SmartMenu parent, SceneObject root, int index)
        {
            (this.parent, this.root, this.index) = (parent, root, index);
            root.Add<WidgetPart>();
            root.LocalScale = Vector3.One;
            (Header, itemTemplate) = (root.Find("Menu")!, root.Find("SubMenu")!);
            itemTemplate.Active = false;
            // Set before the first copy is made, so that each item copied from the template starts
            // with this height.
            itemTemplate.GetOrAdd<UiLayoutElement>().LeastHeight = parent.SubMenuHeight;
            Title = Header.Find("Text")!.Get<UiText>()!;
            (Icon, Sign) = (Header.Find("Icon")?.Get<UiImage>(), Header.Find("Sign")?.Get<UiImage>());
            Background = Header.Find("BG")?.Get<UiImage>();
            Header.Get<UiButton>()!.Clicked += () => parent.OnClickMenu(index);
        }

        public SceneObject Header { get; }

        public UiText Title { get; }

        public UiImage? Icon { get; }

        /// <summary>The arrow on the header, which turns when the menu opens.</summary>
        public UiImage? Sign { get; }

        public UiImage? Background { get; }

        public bool IsInUse
        {
            get;
            set => root.Active = field = value;
        }

        public bool IsOpen
        {
            get;
            set
            {
                field = value;
                Sign?.Object.LocalAngles = new Vector3(0, 0, value ? 180 : 0);
                // Removed items get the value too, but stay hidden, since an item needs IsInUse as
                // well to be active.
                foreach (var item in items) item.IsShown = value;
            }
        }

        public int ItemCount => items.Count(static item => item.IsInUse);

        /// <summary>
        /// The cast turns a negative index into a huge one, -1 into 4294967295, so one comparison
        /// rejects both ends.
        /// </summary>
        public SubMenuItem? Find(int item) => (uint)item < (uint)items.Count ? items[item] : null;

        public void AddItem(string title)
        {
            var item = items.Find(static item => !item.IsInUse);
            if (item is null)
            {
                // Read before Add, the count is the new item's own index: 2 if two items exist.
                // The click handler captures it, and it still holds after reuse because the list
                // never shrinks.
                var place = items.Count;
                items.Add(item = new SubMenuItem(itemTemplate.Copy(root), () => parent.OnValueChange?.Invoke(index, place)));
            }
            item.Title.Text = title;
            item.IsInUse = item.IsShown = true;
        }

        public void RemoveItems()
        {
            foreach (var item in items) item.IsInUse = false;
        }
    }

    private sealed class SubMenuItem
    {
        private readonly SceneObject root;

        public SubMenuItem(SceneObject root, Action choose)
        {
            this.root = root;
            root.LocalScale = Vector3.One;
            Pivot = root.Find("Pivot")!;
            Title = Pivot.Find("Text")!.Get<UiText>()!;
            root.Get<UiButton>()!.Clicked += choose;
        }

        public SceneObject Pivot { get; }

        public UiText Title { get; }

        /// <summary>False for a removed item, which stays hidden until it is reused.</summary>
        public bool IsInUse
        {
            get;
            set
            {
                field = value;
                Refresh();
            }
        }

        /// <summary>
        /// Set for a single item by SetSubMenuActive, but the next opening or closing of the menu
        /// overwrites it.
        /// </summary>
        public bool IsShown
        {
            get;
            set
            {
                field = value;
                Refresh();
            }
        }

        private void Refresh() => root.Active = IsInUse && IsShown;
    }
}
