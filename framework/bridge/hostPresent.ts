import { hostPage } from '#framework/bridge/hostPage';
import { program } from '#framework/core/program';

const inView = () => Boolean(hostPage.webkit?.messageHandlers?.GameEvent);
const inPage = () => Boolean(hostPage.GameEvent);
const inPageAndUsable = () => typeof hostPage.GameEvent?.postMessage === 'function';

/** The host may take game events in the browser view or in the page, and callers differ in what they accept. */
const tests = {
  anywhere: () => inView() || inPage(),
  usable: () => inView() || inPageAndUsable(),
  inPage,
  inPageAndUsable,
};

/** Whether a host is there to answer; without one, the developer's paths apply. */
export function hostPresent(test: keyof typeof tests = 'anywhere'): boolean {
  return program.profile.transport.alwaysHosted || tests[test]();
}
