/** The full quiz ranking is for the types of users that the organisation names. */
export const isMastermind = (isOn = '', applicability = '', userType = ''): boolean =>
  isOn.toUpperCase() === 'YES' &&
  userType !== '' &&
  applicability.toUpperCase().includes(userType.toUpperCase());
