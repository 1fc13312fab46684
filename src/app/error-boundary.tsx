import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBackHandler } from '@/common/use-back-handler';
import { PrimaryButton } from '@/ui/buttons';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

/** A screen that fails to draw leads to the start of its area, not to an empty app. */
export class ErrorBoundary extends Component<{ children: ReactNode }> {
  state = { failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  render() {
    if (!this.state.failed) return this.props.children;
    return <ErrorPage onLeave={() => this.setState({ failed: false })} />;
  }
}

function ErrorPage({ onLeave }: { onLeave: () => void }) {
  // The navigators are gone: back would end at sign-in with a live session.
  useBackHandler(true, onLeave);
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
