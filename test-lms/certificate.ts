/**
 * For the https pages of test organisations. It protects nothing: its key is here for everybody to read, and only
 * a browser that is told to ignore certificates takes it.
 */
export const certificate = {
  key: `-----BEGIN PRIVATE KEY-----
MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQgoHgdw29lXkSV8mDh
XBGnIpczdPLc/HXRSxWWYj9xSy6hRANCAASHzjk8Lh+M29VViHvosHy+4bm30sXh
rEHn+vpyYbsudSHY73PUWD2Kpr2ilOD1F4zJZuDLVkDQV7ZmqJssYuAo
-----END PRIVATE KEY-----
`,
  cert: `-----BEGIN CERTIFICATE-----
MIIBozCCAUmgAwIBAgIUJZ0BCkh3IFl4XEiwPmk/salOhfAwCgYIKoZIzj0EAwIw
GDEWMBQGA1UEAwwNbGVhcm4uZXhhbXBsZTAgFw0yNzAxMDMxNjEzMDlaGA8yMTI2
MTIxMDE2MTMwOVowGDEWMBQGA1UEAwwNbGVhcm4uZXhhbXBsZTBZMBMGByqGSM49
AgEGCCqGSM49AwEHA0IABIfOOTwuH4zb1VWIe+iwfL7hubfSxeGsQef6+nJhuy51
Idjvc9RYPYqmvaKU4PUXjMlm4MtWQNBXtmaomyxi4CijbzBtMB0GA1UdDgQWBBTb
zOzDcrf9vIT+Ds67muG37xjWcTAfBgNVHSMEGDAWgBTbzOzDcrf9vIT+Ds67muG3
7xjWcTAPBgNVHRMBAf8EBTADAQH/MBoGA1UdEQQTMBGCDyoubGVhcm4uZXhhbXBs
ZTAKBggqhkjOPQQDAgNIADBFAiEA2YPXjCWTPFYcJVhypsMMTrvRPLpOsL4Gqwu/
o0jO7vgCID9ohz+CcBfbfrjQKtbkVqg0BJqfdPRLxWUfilAWQ7l8
-----END CERTIFICATE-----
`,
};
