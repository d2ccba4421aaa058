/** What the server sends about a domain; only what is read. */

/** Row 0 of the deciphered switch options. Each `...Options` holds a JSON list of switches, or "". */
export interface SwitchOptionsRow {
  DomainID: string | number;
  LastUpdatedDateTime: string;
  TextBoxOptions?: string;
  BrowseOptions?: string;
  CheckBoxOptions?: string;
  DropDownOptions?: string;
  ListBoxOptions?: string;
  RadioButtonOptions?: string;
  TextFieldOptions?: string;
}

export interface CouponDetailsRow {
  couponCode: string;
  couponBranding?: { logo: string } | null;
  couponObjects?: { objectType: string; objectDataValue: string }[] | null;
  isEmployeeCode: string;
}

export interface LanguageRow {
  Language_Name: string;
  Language_Code: string;
  Ref_Language_ID: string | number;
}
