/**
 * Providers with whom anybody can open a mailbox. A name counts wherever it stands in an address, so
 * one that a company's own name may end in ("me.com") begins with the "@".
 */
export const publicMailProviders = `
  gmail. googlemail hotmail outlook.com outlook.de outlook.fr outlook.es outlook.in windowslive
  @live. @msn.com yahoo. ymail.com rocketmail.com @aol. @aim.com @icloud.com @me.com @mac.com
  @gmx. @web.de @t-online.de @freenet.de @arcor.de @mail.com @email.com @post.com @usa.com
  protonmail proton.me @pm.me tutanota @tuta. @tutamail.com @hey.com fastmail.com fastmail.fm
  @zohomail. @zoho.com @mail.ru @inbox.ru @list.ru @bk.ru @internet.ru yandex. @ya.ru rambler.ru
  @orange.fr @wanadoo.fr @free.fr @sfr.fr @laposte.net @neuf.fr @bbox.fr @libero.it @virgilio.it
  @tiscali. @alice.it @tin.it @sapo.pt @uol.com.br @bol.com.br @terra.com.br @ig.com.br @globo.com
  rediffmail @indiatimes.com @sify.com @in.com @qq.com @163.com @126.com @yeah.net @sina. @sohu.com
  @naver.com @daum.net @hanmail.net @nate.com @docomo.ne.jp @ezweb.ne.jp @softbank.ne.jp
  @comcast.net @verizon.net @att.net @sbcglobal.net @bellsouth.net @cox.net @charter.net
  @earthlink.net @juno.com @netzero.net @btinternet.com @sky.com @virginmedia.com @ntlworld.com
  @talktalk.net @bigpond.com @optusnet.com.au @xtra.co.nz @shaw.ca @rogers.com @sympatico.ca
  @telus.net @ziggo.nl @kpnmail.nl @telenet.be @skynet.be @bluewin.ch @wp.pl @o2.pl @onet.pl
  @interia.pl @seznam.cz @centrum.cz @abv.bg @ukr.net @telia.com @walla.co.il
  mailinator guerrillamail yopmail 10minutemail @lycos. @excite.com hushmail
`
  .trim()
  .split(/\s+/);
