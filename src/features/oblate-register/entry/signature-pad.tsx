import { useReducer, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { Path, Rect, Svg } from 'react-native-svg';

import { PrimaryText } from '@/ui/text';

type Point = { x: number; y: number };

/** The path ends midway between the last two points; the line is drawn on to `end`. */
type Stroke = { path: string; end: Point };

type Drawing = { strokes: string[]; current: Stroke | null };

type Move = { type: 'begin' | 'draw'; point: Point } | { type: 'lift' } | { type: 'clear' };

const blank: Drawing = { strokes: [], current: null };

// The extra 0.1 makes even a tap leave a dot.
const pathOf = ({ path, end }: Stroke) => `${path}L${end.x + 0.1} ${end.y}`;

function draw({ strokes, current }: Drawing, move: Move): Drawing {
  switch (move.type) {
    case 'begin':
      return { strokes, current: { path: `M${move.point.x} ${move.point.y}`, end: move.point } };
    case 'draw': {
      if (!current) return { strokes, current };
      const { path, end } = current;
      const { x, y } = move.point;
      const curve = `Q${end.x} ${end.y} ${(end.x + x) / 2} ${(end.y + y) / 2}`;
      return { strokes, current: { path: path + curve, end: move.point } };
    }
    case 'lift':
      return { strokes: current ? [...strokes, pathOf(current)] : strokes, current: null };
    case 'clear':
      return blank;
  }
}

/** What is drawn on a `SignaturePad`. */
export function useDrawing() {
  const [{ strokes, current }, dispatch] = useReducer(draw, blank);
  return {
    strokes,
    current,
    isEmpty: !strokes.length && !current,
    dispatch,
    clear: () => dispatch({ type: 'clear' }),
  };
}

type Props = {
  drawing: ReturnType<typeof useDrawing>;
  /** Its `toDataURL` gives the picture. */
  ref: Ref<Svg>;
  onBegin: () => void;
};

/** Black ink on white paper in both schemes, drawn with a finger, a mouse or a pen. */
export function SignaturePad({ drawing, ref, onBegin }: Props) {
  const { strokes, current, isEmpty, dispatch } = drawing;
  // The gesture starts at the first touch, so that the swipes for the side menu and for going back
  // don't steal the stroke.
  const pen = Gesture.Pan()
    .minDistance(0)
    .maxPointers(1)
    .runOnJS(true)
    .onBegin(({ x, y }) => {
      onBegin();
      dispatch({ type: 'begin', point: { x, y } });
    })
    .onUpdate(({ x, y }) => dispatch({ type: 'draw', point: { x, y } }))
    .onFinalize(() => dispatch({ type: 'lift' }));

  return (
    <GestureDetector gesture={pen}>
      <View collapsable={false} accessible role="img" aria-label="Signature" style={styles.pad}>
        <Svg ref={ref} width="100%" height="100%">
          <Rect width="100%" height="100%" fill="#ffffff" />
          <Strokes paths={strokes} />
          {current && <Ink d={pathOf(current)} />}
        </Svg>
        {isEmpty && <PrimaryText style={styles.hint}>Sign here</PrimaryText>}
      </View>
    </GestureDetector>
  );
}

const Strokes = ({ paths }: { paths: string[] }) =>
  paths.map((path, index) => <Ink key={index} d={path} />);

const Ink = ({ d }: { d: string }) => (
  <Path
    d={d}
    fill="none"
    stroke="#000000"
    strokeWidth={2.5}
    strokeLinecap="round"
    strokeLinejoin="round"
  />
);

const styles = StyleSheet.create({
  pad: { flex: 1, backgroundColor: '#ffffff' },
  hint: {
    position: 'absolute',
    top: '48%',
    alignSelf: 'center',
    fontSize: 18,
    color: '#767676',
    pointerEvents: 'none',
  },
});
