// A page cannot close its own tab.
export const leaveApp = () => {};

export const showSystemNotice = (_text: string) => false;
