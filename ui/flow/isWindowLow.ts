/** Whether a project's facts would leave too little room for a document that is read below them. */
export const isWindowLow = (): boolean => window.innerHeight < 800
