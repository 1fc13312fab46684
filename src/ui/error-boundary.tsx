import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { goBack, goHome } from '@/common/navigation';
import { useBackHandler } from '@/common/use-back-handler';

import { PrimaryButton } from './buttons';
import { PrimaryView } from './screen';
import { PrimaryText } from './text';
import { useWayBack } from './use-way-back';

type Props = {
  children: ReactNode;
  /** Leads away from the failed page, if its navigator still works. Back then works as usual. */
  onLeave?: () => void;
};

/** After a render error, shows a page with a way home instead of an empty app. */
export class ErrorBoundary extends Component<Props> {
  state = { failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  render() {
    const { children, onLeave } = this.props;
    if (!this.state.failed) return children;
    const leave = () => {
      this.setState({ failed: false });
      onLeave?.();
    };
    return <ErrorPage onLeave={leave} holdsBack={!onLeave} />;
  }
}

/** An error boundary for each page, so that a half-filled form on another page survives. */
export function PageBoundary({ children }: { children: ReactNode }) {
  const wayBack = useWayBack();
  function leave() {
    // If the failed page stayed above a form, the user couldn't get back to that form.
    if (wayBack) goBack();
    goHome();
  }
  return <ErrorBoundary onLeave={leave}>{children}</ErrorBoundary>;
}

function ErrorPage({ onLeave, holdsBack }: { onLeave: () => void; holdsBack: boolean }) {
  // Without the inner navigator, back would lead to sign-in with a live session.
  useBackHandler(holdsBack, onLeave);
  return (
    <PrimaryView>
      <View style={styles.page}>
        <PrimaryText role="alert" style={styles.title}>
          There seems to be an issue with this page{'\u00a0'}!
        </PrimaryText>
        <PrimaryButton title="Go to home" style={styles.button} onPress={onLeave} />
      </View>
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 20 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 18, fontWeight: '600', textAlign: 'center' },
  button: { paddingHorizontal: 24 },
});
