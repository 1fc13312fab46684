import { nativeModule } from './native';

/** A view as React has rendered it. */
export type View = {
  tag: number;
  type: string;
  props: Record<string, any>;
  children: View[];
  /** By which React knows it in events. */
  handle: unknown;
};

type Hands = {
  onRender: (views: View[]) => void;
  onCommand: (view: View, name: string, values: any[]) => void;
  /** React hands over the function that takes its events. */
  onReady: (tell: (handle: unknown, event: string, data: object) => void) => void;
};

const BOX = [0, 0, 392, 50];

/** The native half of React's renderer (Fabric): it makes a new tree of views for each change. */
export const renderer = ({ onRender, onCommand, onReady }: Hands) =>
  nativeModule({
    createNode: (tag: number, type: string, _root: number, props: object, handle: unknown) => ({
      tag,
      type,
      props: { ...props },
      handle,
      children: [],
    }),
    cloneNodeWithNewChildren: (view: View) => ({ ...view, children: [] }),
    cloneNodeWithNewProps: (view: View, props: object) => ({
      ...view,
      props: { ...view.props, ...props },
    }),
    cloneNodeWithNewChildrenAndProps: (view: View, props: object) => ({
      ...view,
      props: { ...view.props, ...props },
      children: [],
    }),
    appendChild: (view: View, child: View) => view.children.push(child),
    createChildSet: () => [],
    appendChildToSet: (views: View[], view: View) => views.push(view),
    completeRoot: (_root: number, views: View[]) => onRender(views),
    dispatchCommand: onCommand,
    registerEventHandler: onReady,
    // Nothing is laid out.
    measure: (_view: View, done: (...box: number[]) => void) => done(...BOX, 0, 0),
    measureInWindow: (_view: View, done: (...box: number[]) => void) => done(...BOX),
  });

export const within = (views: View[]): View[] =>
  views.flatMap((view) => [view, ...within(view.children)]);

/** The app hides what lies under a layer from screen readers, and screens that were left. */
const isShown = ({ props }: View) =>
  props.importantForAccessibility !== 'no-hide-descendants' &&
  props.display !== 'none' &&
  props.activityState !== 0;

export const shownIn = (views: View[]): View[] =>
  views.filter(isShown).flatMap((view) => [view, ...shownIn(view.children)]);

export const isField = ({ type }: View) => type === 'AndroidTextInput';

const textOf = ({ props, children }: View): string => props.text ?? children.map(textOf).join('');

export const nameOf = (view: View): string => view.props.accessibilityLabel ?? textOf(view);
