/** What the server has answered to a learner who is no longer signed in. Nobody else may get it. */
export class LateAnswer extends Error {}
