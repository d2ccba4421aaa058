/** What differs between the two places where strangers sign in or open an account. */
export interface FlowSettings {
  /**
   * People sign in with an M-PIN, which newcomers choose and name their city. Elsewhere a code is mailed
   * at once, and newcomers get an M-PIN that nobody knows.
   */
  choosesPin: boolean;
  /** A mobile number is proven by a code of its own. */
  provesNumber: boolean;
  /** Tells the server that a right code has served. */
  usesUpCodes: boolean;
  /** The coupon in the address counts. */
  takesCoupon: boolean;
  /** By code people come to the portal's home, whatever was asked for. */
  startsAtHome: boolean;
}

/** The part of the investor home. */
export const onPage: FlowSettings = {
  choosesPin: true,
  provesNumber: false,
  usesUpCodes: true,
  takesCoupon: false,
  startsAtHome: true,
};

/** The dialog over any of the public pages. */
export const inDialog: FlowSettings = {
  choosesPin: false,
  provesNumber: true,
  usesUpCodes: false,
  takesCoupon: true,
  startsAtHome: false,
};
